#include "units/movement/patroltask.h"

#include <algorithm>

#include "city/cityarea.h"
#include "city/district.h"
#include "city/location.h"
#include "city/poi/areapoi.h"
#include "config/config.h"
#include "config/gameconfig.h"
#include "core/collections/random.h"
#include "core/math/vectors.h"
#include "core/update/waitbygameplaytime.h"
#include "duty/gamemanager.h"
#include "engine/base/chance.h"
#include "map/paths/path.h"
#include "map/roads/navconnection.h"
#include "staff/squad.h"
#include "units/map/unit.h"
#include "units/movement/movetask.h"
#include "units/movement/patrolrange.h"

namespace corvantis {
namespace {

constexpr int MOST_TRIES = 5;
constexpr float SHORTEST_PATROL_STOP = 2, LONGEST_PATROL_STOP = 5;  // game seconds

bool LeavesTheCity(const std::vector<engine::Vector3>& way) {
  const CityArea& city = *GameManager::instance->cityArea;
  const auto isInside = [&](engine::Vector3 place) { return city.GetDistrictForPoint(ToVector2WithoutY(place)); };
  return !std::is_partitioned(way.begin(), way.end(), [&](engine::Vector3 place) { return !isInside(place); });
}

}  // namespace

void PatrolTask::TaskStarted() {
  unit_.CheckIfAreaChanged();
  unit_.TellOnRadio(RadioLine::PATROL_ON_WAY);
}

engine::Routine PatrolTask::Execute() {
  while (unit_.GetDistrict()) {
    unit_.SetStatus(UnitStatusType::PATROLLING);
    if (auto target = FindNextTarget(*unit_.GetDistrict())) {
      co_await AvoidLeavingTheCity(unit_.GetDistrict(), *target);
      const engine::Vector3 from = unit_.Position();
      leg_ = unit_.GetMoveTask(*target, false);
      co_await leg_->Execute();
      // The roads may end before its post, so that it gets no nearer however often it tries.
      isCutOff_ = leg_->PathFailed() || engine::Distance(unit_.Position(), from) < SAME_PLACE;
      if (junctions_.empty()) unit_.CheckIfAreaChanged();
    }
    co_await WaitByGameplayTime(engine::RandomRange(SHORTEST_PATROL_STOP, LONGEST_PATROL_STOP));
  }
}

// Two places of a district may be joined only by a long way around, such as over a bridge. From some no other way
// leads.
engine::Routine PatrolTask::AvoidLeavingTheCity(std::shared_ptr<District> district, engine::Vector3& target) {
  for (int tries = 0; tries < MOST_TRIES; ++tries) {
    const auto way = unit_.GetMovePath(target);
    while (!way->isDone) co_await engine::NextFrame();
    if (!LeavesTheCity(way->vectorPath)) co_return;
    target = FindNextTarget(*district).value_or(target);
  }
}

std::optional<engine::Vector3> PatrolTask::FindNextTarget(District& district) {
  const float leash = Config::instance().devConfig.game->units.maxDistanceFromAssignedPositionWhilePatrolling;
  if (!isCutOff_ && unit_.DistanceFromDispatcherAssignedPosition() >= leash) {
    junctions_.clear();  // those around its post are to come, which may lie in another district
    return unit_.Post();
  }
  const engine::Vector3 here = unit_.Position();
  if (junctions_.empty()) junctions_ = JunctionsInRange(district, here);
  // Where the district ends, the only one in range may be that at which it stands.
  if (std::ranges::all_of(junctions_, [&](engine::Vector3 junction) { return junction == junctions_.front(); })) {
    const auto road = district.GetPoiOfType(PoiType::ROAD);
    return road->unknown ? std::nullopt : std::optional(road->position);
  }
  const auto targets = PatrolTargets(junctions_, here);
  return RandomElement(targets);
}

void PatrolTask::Abort() {
  if (leg_) leg_->Abort();
}

}  // namespace corvantis
