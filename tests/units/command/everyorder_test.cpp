// Whatever a unit is doing, it carries out the newest order, or the player is told why not.
#include <gmock/gmock.h>

#include "city/poi/station.h"
#include "config/simulationconfig.h"
#include "core/math/vectors.h"
#include "incidents/live/incidentscene.h"
#include "onsite/onsitescene.h"
#include "onsite/stage/squadobject.h"
#include "simulation/fire/cityfire.h"
#include "staff/dispatcher.h"
#include "staff/squadstart.h"
#include "support/unitgame.h"
#include "units/command/baseorders.h"
#include "units/orders/escapefrombigfiretask.h"
#include "units/radio/radio.h"

namespace corvantis {
namespace {

struct State {
  const char* name;
  std::function<void()> enter;
};
struct NewOrder {
  const char* name;
  std::function<void()> give;
  std::function<bool()> isDone;
  bool endsWithPassengers = false;
};

// By vehicle, and with a hired dispatcher who would like to give other orders.
class EveryOrder : public testing::TestWithParam<std::tuple<const char*, bool>>,
                   public UnitGame,
                   public engine::Subscriber {
 protected:
  EveryOrder() {
    StartQuietDuty();
    Config::instance().devConfig.bigFire->spawnChance = 0;
    Game().radio->Said.Add(this, [this](const RadioReport& report) {
      using enum RadioLine;
      constexpr RadioLine REFUSALS[] = {UNABLE, CANT_LEAVE_INJURED, MANEUVERING, CUT_OFF_BY_FIRE};
      isRefused |= report.unit == unit && std::ranges::count(REFUSALS, report.message->line);
    });
    dispatcher->ActionsPerMinute = 60;
    if (std::get<bool>(GetParam()))
      for (const auto& district : Game().cityArea->districts) dispatcher->AssignToArea(*district);
  }

  Scene& SceneWithWork(int amount) {
    const ObjectType service = unit->SquadType();
    const char* work = service == ObjectType::POLICE ? "police" : service == ObjectType::MEDICAL ? "medical" : "tech";
    return SpawnScene(engine::Format(
        "<scene id='s' properties='timeToReact = 90000'><{0}Work id='w' properties='workAmount = {1}'/></scene>", work,
        amount));
  }
  void Begin() {
    unit = &AddUnit(std::get<const char*>(GetParam()));
    own = &SceneWithWork(600);
    other = &SceneWithWork(30);
    const auto isNear = [&](engine::Vector3 taken) { return Distance(place, taken) < 1; };
    do place = RoadAwayFrom(*unit);
    while (isNear(own->Position()) || isNear(other->Position()) || isNear(CityFire::Current()->Grid().CenterOf(woods)));
    Selection().SelectUnit(*unit);
    // Its dispatcher may send it away at once.
    unit->OnStatusChanged.Add(this, [this](UnitStatusType) { wasInBase |= unit->squad->isInBase; });
  }
  void End() {
    for (const auto& incident : std::vector(Game().incidentList)) incident->LeaveMap();
    CityFire::Current()->Grid().PutOutAll();
    while (!Level().squads.empty()) LevelDataHelper::RemoveSquad(Level().squads.back(), false);
    TimeController::SetTimeSinceDutyStart(0);
    Frames(2);
  }

  void Work() {
    unit->PlaceAt(own->Position());
    Orders().GoToScene({unit}, *own);
    PlayUntil([&] { return !own->onsite->teamMembers.empty(); });
  }
  void PackUp() {
    Work();
    PlayFor(10);
    Orders().GoToScene({unit}, *other);
    Frames(2);
  }
  void Carry() {
    while (unit->squad->HasFreeSeats())
      unit->squad->AddPassenger({.scene = own->incidentScene, .isSuspect = unit->squad->CanArrest()});
  }
  Station StationForUnit() const {
    const auto stations = Game().cityArea->Stations();
    return *std::ranges::find(stations, StationOf(unit->SquadType()), &Station::type);
  }
  void MeetFire() {
    CityFire& fire = *CityFire::Current();
    fire.Grid().fireSpreadingStopped = true;
    unit->PlaceAt(*fire.Grid().RoadIn(woods));
    fire.AddFire(woods, 2 * BigFireGrid::SpreadingFire());
    PlayUntil([&] { return unit->GetTaskExecuter().Current<EscapeFromBigFireTask>(); });
  }

  void Try(const State& state, const NewOrder& order) {
    SCOPED_TRACE(std::string("Who ") + state.name + " is ordered " + order.name);
    Begin();
    state.enter();
    unit->squad->isInBase = false;
    unit->ReturnToDispatcher();
    TimeController::PauseGame();
    Wait(3);  // or it would be the same answer still
    TimeController::UnPauseGame();
    isRefused = wasInBase = false;
    order.give();
    Frames(2);
    unit->MakeMobile(Hindrance::CLOSED_SCENE);
    const auto isLate = [] { return TimeController::TimeSinceDutyStart() > 2000; };
    PlayUntil([&] { return isRefused || order.isDone() || isLate(); });
    EXPECT_TRUE(isRefused || order.isDone());
    PlayUntil([&] { return !unit->GetTaskExecuter().HasAnyTask() || isLate(); });
    EXPECT_TRUE(order.endsWithPassengers || unit->squad->Passengers().empty());
    End();
  }

  const std::shared_ptr<Dispatcher> dispatcher = Dispatcher::RandomDispatcher();
  const engine::Vector2Int woods = CityFire::Current()->Grid().MostFlammableCell();
  engine::Ref<Unit> unit;
  engine::Ref<Scene> own, other;  // where it may be at work already, and another
  engine::Vector3 place;
  bool isRefused = false, wasInBase = false;
};

TEST_P(EveryOrder, IsCarriedOutOrRefusedAloud) {
  const State STATES[] = {
      {"is free", [] {}},
      {"drives", [&] { Orders().MoveUnit(*unit, RoadAwayFrom(*unit), true), PlayFor(5); }},
      {"drives to a scene", [&] { Orders().GoToScene({unit}, *own), PlayFor(5); }},
      {"takes somebody away", [&] { Carry(), unit->PlaceAt(place), unit->TryBackToStation(), PlayFor(5); }},
      {"is stuck", [&] { unit->MakeImmobile(Hindrance::CLOSED_SCENE); }},
      {"flees from a fire", [&] { MeetFire(); }},
      {"works", [&] { Work(); }},
      {"is full while somebody is outside", [&] { Work(), Carry(); }},
      {"packs up", [&] { PackUp(); }},
      {"drives off",
       [&] { PackUp(), PlayUntil([&] { return !own->onsite->squadsMade.front()->TakesLeaveOrders(); }); }},
  };
  const auto isAtPlace = [&] { return ToVector2WithoutY(unit->Position() - place).Length() < 0.1f; };
  const auto isSolved = [](engine::Ref<Scene>& scene) {
    return [&scene] { return !scene || scene->incidentScene->solveType == SolveType::SOLVED; };
  };
  const auto isInBase = [&] { return wasInBase; };
  const NewOrder ORDERS[] = {
      {"to a place", [&] { Orders().SelectedUnitsMove(place); }, isAtPlace, true},
      {"to a place, queued", [&] { Orders().SelectedUnitsQueuedMove(place); }, isAtPlace, true},
      {"to its own scene", [&] { Orders().SendSelectedUnits(*own, false); }, isSolved(own)},
      {"to another scene", [&] { Orders().SendSelectedUnits(*other, false); }, isSolved(other)},
      {"to another scene, queued", [&] { Orders().SendSelectedUnits(*other, true); }, isSolved(other)},
      {"to its base", [&] { GoToBase(*unit); }, isInBase},
      {"to a station's mark", [&] { Orders().SendSelectedUnits(StationForUnit(), false); }, isInBase},
  };
  for (const State& state : STATES)
    for (const NewOrder& order : ORDERS) Try(state, order);
  EXPECT_THAT(errors, testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(By, EveryOrder,
                         testing::Combine(testing::Values("ve_polcar", "ve_medtrans", "ve_firetruck"),
                                          testing::Bool()));

}  // namespace
}  // namespace corvantis
