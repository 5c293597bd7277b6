#include "scenarios/events/operatorcalls/spillevent.h"

#include "config/config.h"
#include "config/eventconfig.h"
#include "core/collections/random.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/elements/incidentwork.h"
#include "scenarios/events/answerrows.h"
#include "scenarios/events/operatorcalls/scenesetup.h"

namespace corvantis {
namespace {

struct TankerWreck {
  std::string_view answer;
  float work;
  std::vector<std::string> hidden;
};
const TankerWreck TANKER_WRECKS[] = {
    {"happen_slide", 400, {"car", "secondTanker"}},
    {"happen_car", 700, {"secondTanker"}},
    {"happen_truck", 1000, {"car"}},
};

struct Cargo {
  std::string_view answer;
  const char* spill;  // its picture on the stage
  float extraWork = 0;
  bool ignites = false;
};
constexpr Cargo CARGOES[] = {
    {"cont_water", "ClearSpill"}, {"cont_petrol", "ClearSpill", 300, true},
    {"cont_oil", "spill", 300},   {"cont_chemicals", "ClearSpill"},
    {"cont_beer", "BeerSpill"},   {"cont_milk", "MilkSpill"},
    {"cont_drink", "SyrupSpill"},
};

struct Leak {
  std::string_view answer;
  bool isLeaking = true;
  float workChange = 0, extraWork = 0;
  bool isSeen = true;
};
// A caller who doesn't know stands before one of the last three.
constexpr Leak LEAKS[] = {
    {.answer = "leak_no", .isLeaking = false, .isSeen = false},
    {.answer = "leak_leak", .workChange = 1},
    {.answer = "leak_all", .extraWork = 200},
    {.answer = "leak_dontknow", .isSeen = false},
};

struct SpillJam {
  std::string_view answer;
  float SpillEventRoadBlockAmountConfig::*size;
};
constexpr SpillJam SPILL_JAMS[] = {
    {"traffic_none", &SpillEventRoadBlockAmountConfig::traffic_none},
    {"traffic_diffy", &SpillEventRoadBlockAmountConfig::traffic_diffy},
    {"traffic_blocked", &SpillEventRoadBlockAmountConfig::traffic_blocked},
};

const SpillEventConfig& SpillSettings() { return Config::instance().devConfig.eventConfig->spillEventConfig; }

std::vector<CountAnswer> InjuredAtSpill() {
  const SpillEventAmountOfInjuredConfig& amounts = SpillSettings().AmountOfInjuredConfig;
  return {{"injured_none", amounts.injured_small, amounts.injured_small},
          {"injured_medium", amounts.injured_medium_min, amounts.injured_medium_max - 1},
          {"injured_big", amounts.injured_big_min, amounts.injured_big_max - 1}};
}

const Leak& DrawLeak(const std::string& answer) {
  return answer == "leak_dontknow" ? LEAKS[1 + RandomIndex(std::size(LEAKS) - 1)] : RowOf(LEAKS, answer);
}

}  // namespace

SpillEvent::SpillEvent(std::vector<EventParam> given)
    : CallEvent("event_spill", {SpillSettings().callId, SpillSettings().useCallScheduling}, std::move(given)) {
  Plan("happen", AnswersOf(TANKER_WRECKS));
  Plan("injured", AnswersOf(InjuredAtSpill()));
  Plan("cont", AnswersOf(CARGOES));
  Plan("leak", AnswersOf(LEAKS));
  Plan("traffic", AnswersOf(SPILL_JAMS));
}

void SpillEvent::PrepareScene(IncidentScene& scene) {
  SetUpWreck(scene);
  SetUpPeople(scene);
  SetUpLeak(scene);
}

void SpillEvent::SetUpWreck(IncidentScene& scene) const {
  const TankerWreck& wreck = RowOf(TANKER_WRECKS, Planned("happen"));
  if (IncidentWork* recovery = SceneSetup::ActivateWork(scene, "techWork1")) recovery->workAmount = wreck.work;
  SceneSetup::HideBackgroundElements(scene, wreck.hidden);
}

// Where anybody is hurt, the driver is one of them.
void SpillEvent::SetUpPeople(IncidentScene& scene) const {
  SceneSetup::ActivateFirst<IncidentInjured>(scene, RowOf(InjuredAtSpill(), Planned("injured")).Draw());
  for (const auto& driver : SceneSetup::ActivateFirst<IncidentSuspect>(scene, 1))
    driver->isActive = Planned("injured") == "injured_none";
}

void SpillEvent::SetUpLeak(IncidentScene& scene) const {
  const Cargo& cargo = RowOf(CARGOES, Planned("cont"));
  const Leak& leak = DrawLeak(Planned("leak"));
  if (cargo.ignites) SceneSetup::ActivateTimer(scene, "ignition");
  scene.SetBackgroundElement(cargo.spill, leak.isSeen);
  if (!leak.isLeaking) return;
  if (IncidentWork* cleanUp = SceneSetup::ActivateWork(scene, "techWork2", cargo.extraWork + leak.extraWork))
    cleanUp->workChange += leak.workChange;
}

void SpillEvent::SceneAppeared(Scene& scene) {
  const float size = SpillSettings().RoadBlockAmountConfig.*RowOf(SPILL_JAMS, Planned("traffic")).size;
  if (size > 0) SceneSetup::BlockRoad(scene, size);
}

}  // namespace corvantis
