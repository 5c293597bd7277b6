/*
 * Plans a neighbour's call for help, places it on a border road and scores it by how much of the
 * work gets done. The constructor draws the answers, FindLocation turns the planned side into a
 * place, and PrepareScene activates one piece of work per squad asked for and scales the points.
 * Once the scene is on the map a countdown decides whether it times out or is closed around the
 * units present. The points of a timeout are worked out in a handler that PrepareScene has
 * registered.
 */
#include "scenarios/events/operatorcalls/backupevent.h"

#include "city/cityarea.h"
#include "city/district.h"
#include "city/location.h"
#include "config/config.h"
#include "config/eventconfig.h"
#include "core/text/lxmanager.h"
#include "core/update/waitbygameplaytime.h"
#include "game/gamemanager.h"
#include "incidents/live/elements/incidentwork.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "incidents/map/scenehints.h"
#include "onsite/onsitescene.h"
#include "scenarios/events/answerrows.h"
#include "scenarios/events/bearings.h"
#include "scenarios/events/operatorcalls/scenesetup.h"
#include "units/command/sceneinteractions.h"
#include "units/map/unit.h"
#include "units/tasks/stocktasks.h"

namespace corvantis {
namespace {

using Works = std::vector<std::shared_ptr<IncidentWork>>;

struct NeighboursTrouble {
  std::string_view answer;
  std::vector<std::string> units;  // the services that it may need
};
// The trouble limits which service can be asked for: "happen_train" leaves "units_f" or "units_m",
// while "happen_riot" leaves only "units_p".
const NeighboursTrouble NEIGHBOURS_TROUBLES[] = {
    {"happen_riot", {"units_p"}},
    {"happen_terrorists", {"units_p"}},
    {"happen_areafire", {"units_f"}},
    {"happen_protests", {"units_p", "units_m"}},
    {"happen_train", {"units_f", "units_m"}},
    {"happen_search", {"units_p", "units_f"}},
    {"happen_blackout", {"units_f", "units_m", "units_p"}},
};

template <class Work>
Works ActivateWorks(IncidentScene& scene, int count) {
  // Copied into a list of the base type, so that the three kinds of work share one function type
  // and fit into the table below.
  const auto works = SceneSetup::ActivateFirst<Work>(scene, count);
  return {works.begin(), works.end()};
}

struct NeededService {
  std::string_view answer;
  const char* hint;
  Works (*activate)(IncidentScene&, int);
};
constexpr NeededService NEEDED_SERVICES[] = {
    {"units_p", "policeIntervention", ActivateWorks<IncidentPoliceWork>},
    {"units_m", "medicalInvervention", ActivateWorks<IncidentMedicalWork>},
    {"units_f", "fireIntervention", ActivateWorks<IncidentTechWork>},
};

// Both limits are equal, so the number in the answer is exact, and PrepareScene can read `least`
// without drawing.
constexpr CountAnswer SQUADS_NEEDED[] = {{"many_3", 3, 3}, {"many_4", 4, 4}, {"many_5", 5, 5}, {"many_6", 6, 6}};

const BackupEventConfig& BackupSettings() { return Config::instance().devConfig.eventConfig->backupEventConfig; }

float GetWorkAmountLeft(const Works& works) {
  float left = 0;
  for (const auto& work : works) left += work->workAmount;
  return left;
}

// A scene that times out earns its points less a penalty for each squad's share of the work that is left.
void ChargeForWorkLeft(IncidentScene& scene, Works works, int squads) {
  // Measured at registration, as the whole that the rest is compared with. The handler holds its
  // own copy of the list, which keeps the works alive until the end.
  const float startingWork = GetWorkAmountLeft(works);
  scene.onSceneEnd.Add(scene.incident.lock().get(), [=, &scene](SolveType outcome, bool) {
    if (outcome != SolveType::TIMEOUT) return;
    // With 200 at the start, 50 left and 4 squads, 50 / 200 * 4 = 1 squad is missing. The test for
    // 0 avoids a division by zero when no work was activated.
    const float squadsMissing = startingWork > 0 ? GetWorkAmountLeft(works) / startingWork * squads : 0;
    const float penalty = BackupSettings().basePenalty + BackupSettings().squadPenalty * squadsMissing;
    // The penalty is added, so it lowers the points only if the settings are negative: -10 and -20
    // with 1 squad missing turn 100 into 70.
    scene.additionalOpinion = scene.opinionOnIgnore = scene.OpinionOnSuccess() + static_cast<int>(penalty);
  });
}

// Who is there stays to the end; nobody else gets in.
void CloseBackupScene(Scene& scene) {
  // Both loops run over copies, so that a unit leaving the scene's list meanwhile can't upset
  // them.
  for (const engine::Ref<Unit>& unit : std::vector(scene.onsite->units)) {
    unit->MakeImmobile(Hindrance::CLOSED_SCENE);
    // Lifts the same hindrance at whatever outcome; without it the unit would stay immobile after
    // the scene.
    scene.OnSceneFinished.Add(unit.Get(), [unit](SolveType) { unit->MakeMobile(Hindrance::CLOSED_SCENE); });
  }
  for (const engine::Ref<Unit>& unit : std::vector(scene.unitsOnWay)) {
    unit->AbortAllTasks();
    unit->TryEnqueueTask(std::make_shared<WaitTask>(0));  // whose end makes it idle
  }
  scene.sceneInteraction = std::make_shared<NoSolvableSceneInteraction>();
}

engine::Routine CountDownBackup(Scene* scene) {
  co_await WaitByGameplayTime(BackupSettings().timeToSendUnit);
  // The scene may have ended during the wait, and then there is nothing left to time out or close.
  if (scene->HasEnded()) co_return;
  // Only units on site count. If all are still on their way, the scene times out at once.
  if (scene->onsite->units.empty())
    scene->incident->AutoTimeout();
  else
    CloseBackupScene(*scene);
}

}  // namespace

BackupEvent::BackupEvent(std::vector<EventParam> given)
    : CallEvent("event_backup",
                {BackupSettings().callId, BackupSettings().useCallScheduling, BackupSettings().delayBeforeCallStarts},
                std::move(given)) {
  Plan("where", Bearings::Sides());
  // The inner Plan runs first, since its answer picks the row whose services are then offered for
  // "units".
  Plan("units", RowOf(NEIGHBOURS_TROUBLES, Plan("happen", AnswersOf(NEIGHBOURS_TROUBLES))).units);
  Plan("many", AnswersOf(SQUADS_NEEDED));
}

std::shared_ptr<Location> BackupEvent::FindLocation() {
  const CityArea& city = *game.cityArea;
  const PoiInfo border = Bearings::BorderRoadAt(Planned("where"));
  if (border.unknown) return nullptr;
  // The district whose centre is nearest to the border point. The search needs a city with at
  // least one district.
  const auto distance = [&](const auto& district) { return Distance(district->shape.CenterPoint(), border.position); };
  return std::make_shared<Location>(std::ranges::min(city.districts, {}, distance), border, PoiType::BORDER_ROAD);
}

void BackupEvent::PrepareScene(IncidentScene& scene) {
  const NeededService& service = RowOf(NEEDED_SERVICES, Planned("units"));
  const int squads = RowOf(SQUADS_NEEDED, Planned("many")).least;
  scene.presetDescription = SceneHints::GetLeString(service.hint);
  scene.timeToReact = BackupSettings().timeToSendUnit;
  scene.opinionOnIgnore = static_cast<int>(BackupSettings().basePenalty);
  // Must come before the success points are multiplied. With 100 points and 4 squads it adds 300;
  // after the next line it would add 400 * 3 = 1200.
  scene.maximumOpinionEffect += scene.OpinionOnSuccess() * (squads - 1);
  scene.SetOpinionOnSuccess(scene.OpinionOnSuccess() * squads);
  // Before the scene is on the map, which counts its points as soon as it hears of the end.
  ChargeForWorkLeft(scene, service.activate(scene, squads), squads);
}

void BackupEvent::SceneAppeared(Scene& scene) {
  scene.StartRoutine(CountDownBackup(&scene));
  // Ends a scene still open when the duty's time is up, as a timeout, so that the work left is
  // charged.
  game.DutyTimeElapsed.Add(&scene, [&scene] { scene.incident->AutoTimeout(); });
}

}  // namespace corvantis
