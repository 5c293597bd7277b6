#pragma once
#include <optional>

#include "engine/base/math.h"

namespace corvantis {

// A task that leads somewhere on the map, so that the way of queued orders can be shown.
class ITaskWithDestination {
 public:
  // None while it isn't known, or when it is gone.
  virtual std::optional<engine::Vector3> GetDestination() const = 0;

 protected:
  ~ITaskWithDestination() = default;
};

}  // namespace corvantis
