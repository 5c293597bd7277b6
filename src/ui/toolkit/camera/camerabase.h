#pragma once
#include "engine/scene/component.h"

namespace engine {
class CameraView;
}

namespace corvantis {

class CameraBase : public engine::Component {
 public:
  // The one on this object or below it; without any, one is added.
  engine::CameraView& Cam() const;
  virtual void Enable();
  virtual void Disable();

 private:
  mutable engine::Ref<engine::CameraView> cam_;
};

}  // namespace corvantis
