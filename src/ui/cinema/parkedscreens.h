// While it lives, the cameras that drew when it was made are off, and the canvases below an order hidden.
#pragma once
#include <vector>

#include "engine/base/ref.h"

namespace engine {
class CameraView;
class Canvas;
}  // namespace engine

namespace corvantis {

class ParkedScreens {
 public:
  explicit ParkedScreens(int belowOrder);
  ~ParkedScreens();
  ParkedScreens(const ParkedScreens&) = delete;
  ParkedScreens& operator=(const ParkedScreens&) = delete;

 private:
  std::vector<engine::Ref<engine::CameraView>> cameras_;
  std::vector<engine::Ref<engine::Canvas>> canvases_;
};

}  // namespace corvantis
