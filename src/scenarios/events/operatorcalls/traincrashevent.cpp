#include "scenarios/events/operatorcalls/traincrashevent.h"

#include "city/cityarea.h"
#include "city/district.h"
#include "city/location.h"
#include "config/config.h"
#include "config/eventconfig.h"
#include "core/collections/random.h"
#include "game/gamemanager.h"
#include "incidents/locations/locationproviders.h"
#include "scenarios/actions/spawnactions.h"
#include "scenarios/events/answerrows.h"

namespace corvantis {
namespace {

struct TrainOutcome {
  std::string_view answer;
  const char *size, *block, *damage;
  std::string TrainCrashEventConfig::*sceneId;
};
constexpr TrainOutcome TRAIN_OUTCOMES[] = {
    {"personhit", "size_small", "block_no", "dmg_low", &TrainCrashEventConfig::personhitIncidentId},
    {"personhit2", "size_small", "block_yes", "dmg_low", &TrainCrashEventConfig::personhit2IncidnetId},
    {"carhit", "size_medium", "block_yes", "dmg_med", &TrainCrashEventConfig::carhitIncidentId},
    {"derailment", "size_large", "block_yes_high", "dmg_high", &TrainCrashEventConfig::derailmentIncidnentId},
    {"othertrain", "size_large", "block_yes_high", "dmg_high", &TrainCrashEventConfig::othertrainIncidnetId},
};

const TrainCrashEventConfig& TrainSettings() { return Config::instance().devConfig.eventConfig->trainCrashEventConfig; }

}  // namespace

TrainCrashEvent::TrainCrashEvent(std::vector<EventParam> given)
    : CallEvent("event_train_crash", {TrainSettings().callId, TrainSettings().useCallScheduling}, std::move(given)) {
  if (const TrainOutcome* outcome = FindRow(TRAIN_OUTCOMES, Plan("how", AnswersOf(TRAIN_OUTCOMES))))
    planedAnswered.insert({{"injured", outcome->size}, {"block", outcome->block}, {"damage", outcome->damage}});
}

// Where the player answers no calls it needs none.
bool TrainCrashEvent::CheckPrerequisites() {
  if (!location) FindPositions();
  return location && !location->unknown;
}

std::shared_ptr<Location> TrainCrashEvent::FindLocation() {
  const auto& city = game.cityArea;
  CityArea::DistrictList withRails = city->districts;
  std::erase_if(withRails, [](const auto& district) { return !district->HasExistingPoi(PoiType::RAIL_CROSSING); });
  if (withRails.empty()) return nullptr;
  const auto crossing = CityLocationProvider(city, RandomElement(withRails)).GetPOI(PoiType::RAIL_CROSSING);
  if (crossing && !crossing->road) crossing->road = city->GetClosestRoad(crossing->position);  // for its jam
  return crossing;
}

std::string TrainCrashEvent::CallerSceneId() const {
  const TrainOutcome* outcome = FindRow(TRAIN_OUTCOMES, Planned("how"));
  return outcome ? TrainSettings().*(outcome->sceneId) : std::string();
}

void TrainCrashEvent::EnqueueIncidentWithoutCall() {
  Enqueue<SpawnSingleIncidentEventAction>(CallerSceneId()).position = location->position;
}

}  // namespace corvantis
