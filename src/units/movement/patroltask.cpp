#include "units/movement/patroltask.h"

#include <algorithm>

#include "city/district.h"
#include "city/location.h"
#include "city/poi/areapoi.h"
#include "config/config.h"
#include "config/gameconfig.h"
#include "core/collections/random.h"
#include "core/update/waitbygameplaytime.h"
#include "engine/base/chance.h"
#include "game/gamemanager.h"
#include "map/roads/navconnection.h"
#include "staff/squad.h"
#include "units/map/unit.h"
#include "units/movement/movetask.h"
#include "units/movement/patrolrange.h"
#include "units/radio/radiomessage.h"

namespace corvantis {
namespace {

constexpr float SHORTEST_PATROL_STOP = 2, LONGEST_PATROL_STOP = 5;  // game seconds
constexpr float SAME_PLACE = 0.01f;

std::vector<engine::Vector3> JunctionsInRange(const District& district, engine::Vector3 position) {
  std::vector<engine::Vector3> junctions;
  for (const auto& road : district.poi->GetNavConnectionsInRange(position, MAX_PATROL_RANGE))
    junctions.push_back(road->GetPoint());
  return junctions;
}

}  // namespace

void PatrolTask::TaskStarted() {
  unit_.CheckIfAreaChanged();
  unit_.TellOnRadio(RadioLine::PATROL_ON_WAY);
}

engine::Routine PatrolTask::Execute() {
  while (const auto district = unit_.GetDistrict()) {
    unit_.SetStatus(UnitStatusType::PATROLLING);
    const auto post = PostToReturnTo();
    if (const auto target = post ? post : FindNextTarget(*district)) {
      const engine::Vector3 from = unit_.Position();
      leg_ = unit_.GetMoveTask(*target, false);
      co_await leg_->Execute();
      // The roads may end before its post, so that it gets no nearer however often it tries.
      isCutOff_ |= post && (leg_->PathFailed() || engine::Distance(unit_.Position(), from) < SAME_PLACE);
    }
    co_await WaitByGameplayTime(engine::RandomRange(SHORTEST_PATROL_STOP, LONGEST_PATROL_STOP));
  }
}

// None where it is near enough, or where no road leads there.
std::optional<engine::Vector3> PatrolTask::PostToReturnTo() const {
  const float leash = Config::instance().devConfig.game->units.maxDistanceFromAssignedPositionWhilePatrolling;
  if (isCutOff_ || unit_.DistanceFromDispatcherAssignedPosition() < leash) return std::nullopt;
  const auto post = unit_.squad->DispatcherAssignedToPlace(*GameManager::instance->cityArea);
  return post && unit_.CanReach(*post) ? post : std::nullopt;
}

std::optional<engine::Vector3> PatrolTask::FindNextTarget(District& district) {
  const engine::Vector3 here = unit_.Position();
  if (junctions_.empty()) junctions_ = JunctionsInRange(district, here);
  // Where the district ends, the only one in range may be that at which it stands. It then gives up its post.
  if (std::ranges::all_of(junctions_, [&](engine::Vector3 junction) { return junction == junctions_.front(); })) {
    isCutOff_ = true;
    junctions_.clear();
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
