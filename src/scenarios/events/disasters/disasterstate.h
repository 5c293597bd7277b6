// What the running disasters have done to the city, for the screens to show.
#pragma once
#include <memory>
#include <vector>

#include "engine/base/math.h"
#include "engine/base/ref.h"

namespace corvantis {

class District;
class Scene;

struct DisasterState {
  std::vector<std::shared_ptr<District>> darkDistricts;
  std::vector<std::shared_ptr<District>> lastBlackout;  // also once they have power again: callers name them
  bool onEmergencyPower = false;                        // the centre itself

  engine::Ref<Scene> tornado;
  float tornadoReach = 0;  // world units

  engine::Ref<Scene> plane;
  engine::Vector3 landingSite;
};

}  // namespace corvantis
