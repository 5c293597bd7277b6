#include "incidents/locations/sceneplacement.h"

#include "city/cityarea.h"
#include "city/citydatafunclibrary.h"
#include "city/district.h"
#include "city/location.h"
#include "config/config.h"
#include "config/incidentsconfig.h"
#include "core/collections/random.h"
#include "core/math/vectors.h"
#include "engine/base/log.h"
#include "incidents/live/incidentscene.h"
#include "incidents/locations/incidentlocation.h"
#include "map/paths/pathfinder.h"
#include "map/paths/pathfindingutils.h"
#include "map/roads/roadgraph.h"

namespace corvantis {
namespace {

// A big search lies near the middle of a district: elsewhere its area would reach over the edge of the city.
void PlaceBigSearch(IncidentScene& scene, const CityArea& city) {
  const engine::Vector3 centre = RandomElement(city.districts)->shape.CenterPoint();
  const float distance = Config::instance().devConfig.incidents->maxDistanceFromCityCenterForBigSearch;
  auto road = city.GetPoiOfTypeWithDistanceFromPosition(PoiType::ROAD, {centre.x, 0, centre.z}, distance);
  if (!road || road->unknown) road = city.GetPoiOfType(PoiType::ROAD);
  if (!road || road->unknown) return;
  const auto follower = scene.location ? scene.location->cityDataFuncLibraryNearLocationSecondWay.lock() : nullptr;
  scene.location = IncidentLocation::At(city, road->position);
  if (follower) follower->cityDataFuncLibraryNearLocation = scene.location;
}

void PlaceNearAnchorAgain(IncidentScene& scene) {
  const auto anchor = scene.location ? scene.location->cityDataFuncLibraryNearLocation : nullptr;
  if (!anchor) return engine::LogError("shoud not hapen first scene shoud have search");
  engine::Log("Invoking CityDataFuncLibrary.NearStatic");
  scene.location = CityDataFuncLibrary::NearStatic(*anchor);
}

}  // namespace

engine::Vector3 WithinReach(engine::Vector3 position) {
  PathFinder& paths = PathFinder::Current();
  const CityPointNode* street =
      paths.Nearest(position, {.tags = 1u << RoadGraph::ROAD, .area = paths.graphs.at(0)->LargestArea()});
  return street && !PathfindingUtils::IsCloseEnough(street->position, position) ? street->position : position;
}

bool PlaceScene(IncidentScene& scene, const CityArea& city, std::optional<engine::Vector3> position) {
  if (position)
    scene.location = IncidentLocation::At(city, *position);
  else if (scene.searchArea >= static_cast<float>(Config::instance().devConfig.incidents->bigSearchArea))
    PlaceBigSearch(scene, city);
  else if (scene.needRestartLocationOnSpawn)
    PlaceNearAnchorAgain(scene);
  if (!scene.HasLocation()) scene.location = city.GetPoiOfType(PoiType::ROAD);
  if (!scene.HasLocation())
    engine::LogError(engine::Format("Scene {0} has no place to appear at", scene.id));
  else if (!position)
    scene.location->position = WithinReach(scene.location->position);
  return scene.HasLocation();
}

}  // namespace corvantis
