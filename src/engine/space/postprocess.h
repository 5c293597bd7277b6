// Makes a camera's picture look filmed: bright things bloom, what is out of focus blurs, the corners darken.
// Without a graphics card it has a low resolution and only the dark corners.
#pragma once
#include "engine/space/screenpass.h"
#include "engine/view/cameraeffect.h"

namespace engine {

class PostProcess final : public CameraEffect {
 public:
  static constexpr const char* typeName = "PostProcess";
  static void Describe(Members<PostProcess>& members);

  float bloom = 0, vignette = 0;
  float focusDistance = 10;
  float aperture = 0;  // how quickly things blur before and behind that distance; 0: all is sharp

  void Draw(Renderer& renderer, const RenderQueue& queue, const Camera& lens) override;

 private:
  void AddBloom(Renderer& renderer, const Camera& lens, Material& finish);
  void AddDepthOfField(Renderer& renderer, const RenderQueue& queue, const Camera& lens, Material& finish);

  std::shared_ptr<Texture> picture_, unsharpness_;
  Blur nearBloom_, wideBloom_, outOfFocus_, softUnsharpness_;
};

}  // namespace engine
