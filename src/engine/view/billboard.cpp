#include "engine/view/billboard.h"

#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/view/cameraview.h"

namespace engine {

void Billboard::Describe(Members<Billboard>& m) { m.Base<Component>().NotSaved("camera", &Billboard::camera); }
REGISTER_TYPE(Billboard);

void Billboard::Face() {
  const CameraView* seen = camera ? camera.Get() : CameraView::Main();
  if (!seen) return;
  const Quaternion rotation = seen->Object().Rotation();
  if (Object().Rotation() != rotation) Object().SetRotation(rotation);
}

}  // namespace engine
