/*
 * Turns directions into compass words and back through the COMPASS table, and finds roads at the
 * map's edge or, from a sample of the city's roads, at about a given distance.
 */
#include "scenarios/events/bearings.h"

#include <cmath>
#include <vector>

#include "city/cityarea.h"
#include "city/location.h"
#include "core/collections/queries.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "game/gamemanager.h"
#include "scenarios/events/eventplaces.h"

namespace corvantis::Bearings {
namespace {

constexpr int ROADS_TO_COMPARE = 40;

struct CompassPoint {
  std::string_view word;
  engine::Vector3 direction;
};
constexpr CompassPoint COMPASS[] = {
    {"east", {1, 0, 0}}, {"west", {-1, 0, 0}}, {"north", {0, 0, 1}}, {"south", {0, 0, -1}}};

}  // namespace

// The largest dot product wins: (3, 0, -1) gives east 3, south 1, north -1 and west -3, so "east".
// The vector needn't have length 1.
std::string CompassWord(engine::Vector3 direction) {
  const auto likeness = [=](const CompassPoint& point) { return Dot(point.direction, direction); };
  return std::string(AnyMaxBy(COMPASS, likeness)->word);
}

std::optional<engine::Vector3> DirectionOf(std::string_view word) {
  for (const CompassPoint& point : COMPASS)
    if (word.ends_with(point.word)) return point.direction;
  return std::nullopt;
}

std::vector<std::string> Sides() {
  std::vector<std::string> sides;
  for (const CompassPoint& point : COMPASS) sides.push_back("w_" + std::string(point.word));
  return sides;
}

// An unknown side is logged, and the zero vector goes to GetBorderRoad in its place.
PoiInfo BorderRoadAt(std::string_view side) {
  const auto direction = DirectionOf(side);
  if (!direction) engine::LogError(engine::Format("No value: {0} in dictionary", side));
  return GameManager::instance->cityArea->GetBorderRoad(direction.value_or(engine::Vector3()));
}

// Compares up to 40 roads by how far their distance is off: for 100, one at 80 beats one at 130,
// as 20 is less than 30. Null if none was usable.
std::shared_ptr<Location> RoadAtDistance(engine::Vector3 from, float distance) {
  std::vector<std::shared_ptr<Location>> roads;
  for (int i = 0; i < ROADS_TO_COMPARE; ++i)
    if (auto road = EventPlaces::InCity(); road && !road->unknown) roads.push_back(std::move(road));
  const auto error = [=](const auto& road) { return std::abs(Distance(road->position, from) - distance); };
  return AnyMinBy(roads, error).value_or(nullptr);
}

}  // namespace corvantis::Bearings
