// A camera on an object: it looks along the object's z axis. Enabled ones draw in their order, then come the canvases.
// Its picture can go to a texture, which an interface image shows:
//   camera.Lens().target = std::make_shared<Texture>(width, height);
//   image.SetSprite({.texture = camera.Lens().target});
#pragma once
#include <vector>

#include "engine/graphics/camera.h"
#include "engine/scene/component.h"

namespace engine {

class PointerSurface;
class Renderer;

class CameraView final : public Component {
 public:
  static constexpr const char* typeName = "CameraView";
  static void Describe(Members<CameraView>& members);

  // Enabled ones, in the order in which they draw.
  static std::vector<CameraView*> All();
  // The first that draws to the screen; null without one.
  static CameraView* Main();
  // All views of the world, as each camera sees them.
  static void DrawAll(Renderer& renderer);
  // The colliders before the cameras as one surface, below all canvases; the application adds it to its Input.
  static const PointerSurface& Surface();

  int order = 0;
  bool takesPointer = false;  // the main camera always does

  // What it sees and how: set it here, and turn places of the screen and the world into each other. Its place follows
  // the object, its size the screen.
  Camera& Lens() const;

 private:
  void Enabled() override;
  void Disabled() override;

  mutable Camera lens_;
};

}  // namespace engine
