#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

// The work on site that a vehicle helps with.
enum class VehicleBonus { SEARCH, INJURED, FIRE, TECH, TALL, DYING };
ENUMERATORS(VehicleBonus, SEARCH, INJURED, FIRE, TECH, TALL, DYING)

}  // namespace corvantis
