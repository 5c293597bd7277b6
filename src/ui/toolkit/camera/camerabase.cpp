#include "ui/toolkit/camera/camerabase.h"

#include "engine/scene/sceneobject.h"
#include "engine/view/cameraview.h"

namespace corvantis {

engine::CameraView& CameraBase::Cam() const {
  if (!cam_) cam_ = Object().GetInChildren<engine::CameraView>();
  if (!cam_) cam_ = &Object().Add<engine::CameraView>();
  return *cam_;
}

void CameraBase::Enable() { Cam().SetEnabled(true); }
void CameraBase::Disable() { Cam().SetEnabled(false); }

}  // namespace corvantis
