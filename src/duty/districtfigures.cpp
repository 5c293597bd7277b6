#include "duty/districtfigures.h"

#include <algorithm>

#include "city/district.h"
#include "incidents/map/scene.h"
#include "units/map/unit.h"

namespace corvantis {

int InterventionCount(const District& district) {
  return static_cast<int>(std::ranges::count_if(district.Scenes(), &Scene::playerReacted));
}

int GetNumberOfUnits(const District& district, ObjectType type) {
  return static_cast<int>(std::ranges::count(district.Units(), type, &Unit::SquadType));
}

}  // namespace corvantis
