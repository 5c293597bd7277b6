#include "units/movement/patrolrange.h"

#include <algorithm>

#include "city/district.h"
#include "city/poi/areapoi.h"
#include "map/roads/roadgraph.h"

namespace corvantis {

std::vector<engine::Vector3> JunctionsInRange(const District& district, engine::Vector3 position) {
  std::vector<engine::Vector3> junctions;
  for (const auto& road : district.poi->GetNavConnectionsInRange(position, MAX_PATROL_RANGE))
    if (!road->IsMotorway()) junctions.push_back(road->GetPoint());
  return junctions;
}

engine::Vector3 StreetNear(engine::Vector3 place, const District& district) {
  RoadGraph* roads = RoadGraph::Current();
  const CityPointNode* node = roads ? roads->Nearest(place, {.tags = ~(1u << RoadGraph::OFFROAD)}) : nullptr;
  if (!node || !roads->IsOnMotorway(*node)) return place;
  const auto junctions = JunctionsInRange(district, place);
  const auto toPlace = [&](engine::Vector3 junction) { return engine::Distance(junction, place); };
  return junctions.empty() ? place : *std::ranges::min_element(junctions, {}, toPlace);
}

}  // namespace corvantis
