// Draws a camera's picture in its place while it is enabled, to do something with it on the way.
#pragma once
#include "engine/scene/component.h"

namespace engine {

struct Camera;
class CameraView;
class Renderer;
class RenderQueue;

class CameraEffect : public Component {
 public:
  // Null where the camera draws by itself.
  static CameraEffect* Of(const CameraView& camera);

  Ref<CameraView> camera;  // none: the one on its own object

  virtual void Draw(Renderer& renderer, const RenderQueue& queue, const Camera& lens) = 0;

 protected:
  // Classes that override these call them.
  void Enabled() override;
  void Disabled() override;
};

}  // namespace engine
