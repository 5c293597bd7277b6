// The steps of effects that work on a whole picture.
#pragma once
#include <memory>

#include "engine/graphics/camera.h"
#include "engine/graphics/material.h"

namespace engine {

class Renderer;

// Somebody watches frames that are drawn without a graphics card: every pixel counts.
bool DrawsSlowly(const Renderer& renderer);

// The same camera, drawing into the texture; that is made anew unless it is as large as the camera's picture, scaled.
Camera Redirected(Camera camera, std::shared_ptr<Texture>& texture, float scale);

// Fills the camera's picture with the material, whose `uv` runs over it.
void DrawPass(Renderer& renderer, Material material, const Camera& camera);

// Keeps its textures from frame to frame.
class Blur {
 public:
  float scale = 0.25f;  // of the camera's picture: the smaller, the softer
  int iterations = 1;
  float threshold = 0;  // what is darker becomes black

  const std::shared_ptr<Texture>& Apply(Renderer& renderer, const std::shared_ptr<Texture>& source,
                                        const Camera& camera);

 private:
  std::shared_ptr<Texture> result_, between_;
};

}  // namespace engine
