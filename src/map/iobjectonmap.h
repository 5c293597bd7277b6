#pragma once
#include <string>

#include "engine/base/math.h"

namespace corvantis {

// Anything that has a place on the map.
class IObjectOnMap {
 public:
  virtual ~IObjectOnMap() = default;

  virtual engine::Vector3 GetPoint() const = 0;
  virtual std::string GetAddress() const = 0;  // empty where there is none
  virtual std::string GetName() const = 0;
};

}  // namespace corvantis
