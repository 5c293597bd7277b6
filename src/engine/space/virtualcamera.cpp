/*
 * Keeps a list of the enabled cameras, from which Live picks one for a rig; GetShot then works out
 * where it stands and looks.
 */
#include "engine/space/virtualcamera.h"

#include "engine/scene/sceneobject.h"
#include "engine/space/dolly.h"

namespace engine {
namespace {

std::vector<VirtualCamera*> virtualCameras;  // in the order in which they were enabled

}  // namespace

void VirtualCamera::Describe(Members<VirtualCamera>& m) {
  using V = VirtualCamera;
  m.Base<Component>()("priority", &V::priority)("fieldOfView", &V::fieldOfView)("blend", &V::blend);
  m("aimOffset", &V::aimOffset).NotSaved("lookAt", &V::lookAt);
}
REGISTER_TYPE(VirtualCamera);

VirtualCamera* VirtualCamera::Live(const SceneObject& rig) {
  VirtualCamera* live = nullptr;
  // The list runs from the first enabled to the last, so >= gives a tie to the later one: of
  // priorities 1, 2, 2 the third wins. Null if none belongs to the rig.
  for (VirtualCamera* camera : virtualCameras)
    if (camera->Object().IsPartOf(rig) && (!live || camera->priority >= live->priority)) live = camera;
  return live;
}

Shot VirtualCamera::GetShot() const {
  const Dolly* dolly = Object().Get<Dolly>();
  Shot shot{dolly ? dolly->Position() : Object().Position(), Object().Rotation(), fieldOfView};
  // Aims from the shot's position, as a Dolly may have moved it away from the object.
  if (lookAt) shot.rotation = Quaternion::LookRotation(lookAt->ToWorld().TransformPoint(aimOffset) - shot.position);
  return shot;
}

void VirtualCamera::Enabled() { virtualCameras.push_back(this); }
// Live follows these pointers, so a disabled camera must leave the list.
void VirtualCamera::Disabled() { std::erase(virtualCameras, this); }

}  // namespace engine
