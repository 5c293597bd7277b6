// Whatever the update system runs once a frame.
#pragma once
#include <cstdint>

#include "engine/base/enumerators.h"

namespace corvantis {

// In the order in which they run.
enum class UpdateCategory : int32_t {
  TUTORIAL,
  NOTIFICATION,
  MAP_UNITS,
  ONSITE_SCENE,
  ONSITE_UNITS,
  LARGE_AREA_SIMULATION,
  NEVER,
};
ENUMERATORS(UpdateCategory, TUTORIAL, NOTIFICATION, MAP_UNITS, ONSITE_SCENE, ONSITE_UNITS, LARGE_AREA_SIMULATION, NEVER)

// Its objects are also engine::Subscribers, so that one that is gone is never called.
class IUpdatable {
 public:
  virtual ~IUpdatable() = default;
  virtual void CustomUpdate() = 0;
  // Asked when the object joins the update system.
  virtual UpdateCategory GetUpdateCategory() const = 0;
};

}  // namespace corvantis
