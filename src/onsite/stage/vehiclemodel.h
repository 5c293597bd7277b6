#pragma once
#include <string>

#include "engine/base/math.h"

namespace corvantis {

// A vehicle as it stands on a stage, its front to the right.
struct VehicleModel {
  static constexpr const char* typeName = "VehicleModel";
  static void Describe(engine::Members<VehicleModel>& members);

  std::string id;
  float length = 3.4f, depth = 1.6f;  // of the room that it takes
  std::string symbol = "car";         // the icon of its units

  // From its middle. Seats stand in pairs from the front.
  engine::Vector3 Seat(int seat) const;
  engine::Vector3 Exit(int seat) const;
};

}  // namespace corvantis
