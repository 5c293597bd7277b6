#include "city/citydatafunclibrary.h"

#include <cmath>
#include <numbers>

#include "city/district.h"
#include "city/location.h"
#include "config/config.h"
#include "config/incidentsconfig.h"
#include "core/collections/random.h"
#include "core/math/vectors.h"
#include "engine/base/chance.h"
#include "engine/base/log.h"
#include "engine/base/value.h"
#include "map/roads/roadgraph.h"
#include "script/scripterror.h"

namespace corvantis {
namespace {

std::string LogForScript(const std::string& text) {
  engine::Log("--- " + text);
  return text;
}

std::shared_ptr<Location> InSameDistrict(const Location& location, engine::Vector3 position,
                                         std::shared_ptr<NavConnection> road) {
  const auto near = std::make_shared<Location>(location.district.lock(), position, std::move(road));
  near->unknown = location.unknown;
  return near;
}

std::shared_ptr<Location> OnRoadNear(Location& location) { return CityDataFuncLibrary::NearStatic(location); }

}  // namespace

void CityDataFuncLibrary::Describe(engine::Members<CityDataFuncLibrary>& m) {
  m.Function("Near", &Near, engine::CALLABLE).Function("Log", &LogForScript);
  m.Function("NearStatic", &OnRoadNear).Function("NearByRoadVersion2", &OnRoadNear);
  m.Function("NearInPerimeter", &NearInPerimeter).Function("NearByRoad", &NearByRoad);
}

std::shared_ptr<Location> CityDataFuncLibrary::Near(const std::shared_ptr<Location>& location) {
  if (!location) throw ScriptError("Near needs a location");
  const auto near = NearStatic(*location);
  // A copy that leads no further: scripts may place thousands near one another.
  near->cityDataFuncLibraryNearLocation = std::make_shared<Location>(*location);
  near->cityDataFuncLibraryNearLocation->cityDataFuncLibraryNearLocation = nullptr;
  location->cityDataFuncLibraryNearLocationSecondWay = near;
  return near;
}

std::shared_ptr<Location> CityDataFuncLibrary::NearStatic(const Location& location) {
  RoadGraph* graph = RoadGraph::Current();
  if (!graph || location.unknown) return InSameDistrict(location, location.position, location.road);
  const IncidentsConfig& config = *Config::instance().devConfig.incidents;
  // Not across the river: the address is sought in the district.
  const auto district = location.district.lock();
  const auto isOnThisSide = [&](const CityPointNode& node) {
    return node.tag != RoadGraph::OFFROAD && (!district || district->shape.Contains(ToVector2WithoutY(node.position)));
  };
  const CityPointNode* node =
      graph->GetNerestRoadBetweanDistance(location.position, config.nearByRoadVersion2SquareToSearchRoad,
                                          config.nearByRoadVersion2Min, config.nearByRoadVersion2Max, isOnThisSide);
  if (!node) engine::LogError("fail find near NearByRoadVersion2");
  return InSameDistrict(location, node ? node->position : location.position, location.road);
}

// A point of the unit sphere, seen from above.
std::shared_ptr<Location> CityDataFuncLibrary::NearInPerimeter(Location& location) {
  const float height = engine::RandomRange(-1.f, 1.f), angle = engine::RandomRange(0.f, 2 * std::numbers::pi_v<float>);
  const engine::Vector3 offset = engine::Vector3{std::cos(angle), 0, std::sin(angle)} * std::sqrt(1 - height * height);
  return InSameDistrict(location, location.position + offset, nullptr);
}

std::shared_ptr<Location> CityDataFuncLibrary::NearByRoad(Location& location) {
  std::vector<std::pair<NavConnection*, const NavNode*>> ways;
  if (location.road) {
    for (NavConnection* leaving : location.road->to->egress) ways.emplace_back(leaving, leaving->to);
    for (NavConnection* entering : location.road->from->ingress) ways.emplace_back(entering, entering->from);
  }
  if (ways.empty()) return InSameDistrict(location, location.position, location.road);
  const auto [road, end] = RandomElement(ways);
  return InSameDistrict(location, end->position, {location.road, road});
}

}  // namespace corvantis
