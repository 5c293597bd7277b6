// What the ground of the running game allows to be built on it.
#pragma once
#include <memory>

#include "engine/base/math.h"

namespace corvantis {

class District;

namespace FacilitySite {

// False beyond the map too.
bool IsLand(engine::Vector3 place);
// That of the nearest road; null on water, far from roads and outside the districts.
std::shared_ptr<District> DistrictForStation(engine::Vector3 place);

}  // namespace FacilitySite
}  // namespace corvantis
