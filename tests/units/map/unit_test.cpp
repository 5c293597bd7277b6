#include <gmock/gmock.h>

#include "catalogue/vehicletype.h"
#include "city/district.h"
#include "city/poi/areapoi.h"
#include "config/gameconfig.h"
#include "config/weatherconfig.h"
#include "core/math/vectors.h"
#include "core/text/lxmanager.h"
#include "duty/districtfigures.h"
#include "incidents/live/conversation.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "level/economy/hospital.h"
#include "level/weather.h"
#include "map/iobjectonmap.h"
#include "map/paths/citypointnode.h"
#include "map/paths/pathfinder.h"
#include "map/roads/navconnection.h"
#include "map/roads/roadgraph.h"
#include "onsite/onsitescene.h"
#include "staff/dispatcher.h"
#include "staff/teammember.h"
#include "support/unitgame.h"
#include "units/map/airfollower.h"
#include "units/movement/airflytask.h"
#include "units/movement/patrolrange.h"
#include "units/movement/patroltask.h"
#include "units/movement/roadmovetask.h"
#include "units/orders/gotopoitask.h"
#include "units/orders/gotothesceneandwaittask.h"
#include "units/orders/solvescenetask.h"
#include "units/orders/transporttopoitask.h"
#include "units/radio/radio.h"
#include "units/weather/unitinsnowmanager.h"

namespace corvantis {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

class Units : public testing::Test, public UnitGame, public engine::Subscriber {
 protected:
  Units() {
    SetWeather(0, 0, false);
    Game().radio->Said.Add(this, [this](const RadioReport& report) { said.emplace_back(report.message->id); });
  }
  ~Units() override { EXPECT_THAT(errors, IsEmpty()); }

  Scene& PoliceScene(int work = 20) {
    return SpawnScene(R"(<scene id="s" properties="timeToReact = 2000"><policeWork id="w" properties="workAmount = )" +
                      std::to_string(work) + R"("/></scene>)");
  }
  static float Gap(const Unit& unit, engine::Vector3 place) {
    return ToVector2WithoutY(unit.Position() - place).Length();
  }

  std::vector<std::string> said;
};

TEST_F(Units, StartAtTheirStationAndMakeTheirHomeWhereTheyAreSentBetweenDuties) {
  for (const char* vehicle : {"ve_polcar", "ve_polheli"}) {
    Unit& unit = AddUnit(vehicle);
    EXPECT_TRUE(std::ranges::any_of(Game().cityArea->GetPoisOfType(PoiType::POLICE_STATION),
                                    [&](const auto& station) { return Gap(unit, station->GetPoint()) < 0.01f; }));
    const engine::Vector3 home = RoadAwayFrom(unit);
    Orders().MoveUnit(unit, home, true);
    PlayUntilIdle(unit);
    EXPECT_LT(Gap(unit, home), 0.02f) << vehicle;
    EXPECT_LT(Distance(*unit.squad->AssignedToPlace(*Game().cityArea), home), 0.01f);
    EXPECT_EQ(unit.squad->districtId, unit.GetDistrict()->Id());
    EXPECT_THAT(unit.GetDistrict()->Units(), Contains(&unit));
  }
}

TEST_F(Units, LeaveTheMapTheirDistrictAndTheSelectionWithTheirSquad) {
  const engine::Ref<Unit> unit = &AddUnit("ve_firetruck");
  const auto district = unit->GetDistrict();
  const auto squad = unit->squad;
  EXPECT_EQ(GetNumberOfUnits(*district, ObjectType::FIRE), 1);
  Selection().SelectUnit(*unit);
  LevelDataHelper::RemoveSquad(squad, true);
  Frames(1);
  EXPECT_FALSE(unit || squad->unit);
  EXPECT_THAT(Game().unitList, IsEmpty());
  EXPECT_THAT(district->Units(), IsEmpty());
  EXPECT_THAT(Selection().SelectedUnits(), IsEmpty());
}

TEST_F(Units, AreMissedByTheCheckOfTheLevel) {
  const auto squad = AddUnit("ve_polcar").squad;
  LevelDataHelper::CreateSquad();
  Level().CheckItIsOk();
  EXPECT_THAT(errors, IsEmpty());
  LevelDataHelper::SquadLeavesMap(squad);
  Level().CheckItIsOk();
  EXPECT_THAT(std::exchange(errors, {}), ElementsAre("squad not have unit why this is error"));
}

TEST_F(Units, DriveNoFasterThanTheirVehicleAndStandWhileTheGameIsPaused) {
  Unit &car = AddUnit("ve_polcar"), &helicopter = AddUnit("ve_polheli");
  StartQuietDuty();
  for (Unit* unit : {&car, &helicopter}) {
    Orders().MoveUnit(*unit, RoadAwayFrom(*unit), true);
    const engine::Vector3 start = unit->Position();
    PlayFor(8);
    EXPECT_EQ(unit->Status(), UnitStatusType::GOING);
    EXPECT_GT(Gap(*unit, start), 0);
    EXPECT_LT(Gap(*unit, start), unit->GetTaskExecuter().maxSpeed * 1.21f * 9);
    TimeController::PauseGame();
    Frames(1);
    const engine::Vector3 paused = unit->Position();
    Frames(10);
    EXPECT_EQ(unit->Position(), paused);
    TimeController::UnPauseGame();
    PlayUntilIdle(*unit);
    EXPECT_EQ(unit->Status(), UnitStatusType::IDLE);
  }
  EXPECT_EQ(helicopter.Position().y, AirFollower::ALTITUDE);
}

TEST_F(Units, SayThatTheyCannotWhereNoRoadLeads) {
  Unit& unit = AddUnit("ve_polcar");
  StartQuietDuty();
  const engine::Vector3 start = unit.Position();
  Orders().MoveUnit(unit, {500, 0, 500}, true);
  PlayUntilIdle(unit);
  EXPECT_THAT(said, Contains("unable"));
  EXPECT_EQ(unit.Position(), start);
  EXPECT_EQ(unit.Status(), UnitStatusType::IDLE);
}

TEST_F(Units, SolveTheSceneThatTheyAreSentToAndAreReportedOnce) {
  Unit &first = AddUnit("ve_polcar"), &second = AddUnit("ve_polcar");
  StartQuietDuty();
  Scene& scene = PoliceScene();
  const auto data = scene.incidentScene;
  Selection().SelectUnitWithoutDeselect(first);
  Selection().SelectUnitWithoutDeselect(second);
  Orders().SelectedUnitsMove(scene.Position());
  EXPECT_THAT(scene.unitsOnWay, ElementsAre(&first, &second));
  Orders().MoveUnit(second, RoadAwayFrom(second), true);
  Frames(5);  // until it knows the way
  EXPECT_THAT(scene.unitsOnWay, ElementsAre(&first));
  EXPECT_THAT(data->aarMessages, ElementsAre(HasSubstr("sent"), HasSubstr("sent"), HasSubstr("turned back")));

  PlayUntil([&] { return first.atOnsite; });
  EXPECT_EQ(first.Status(), UnitStatusType::SOLVING_INCIDENT);
  EXPECT_THAT(scene.unitsOnWay, IsEmpty());
  PlayUntilIdle(first);
  EXPECT_EQ(data->solveType, SolveType::SOLVED);
  EXPECT_THAT(said, testing::IsSupersetOf({"goToIncident", "resolved"}));
}

TEST_F(Units, ReportTheirWorkAndThenTheirPatrol) {
  Unit& unit = AddUnit("ve_polcar");
  StartQuietDuty();
  unit.squad->isPatrollingOn = true;
  unit.EnqueueSolveIncidentTask(PoliceScene(), true, false);
  PlayUntil([&] { return unit.Status() == UnitStatusType::PATROLLING; });
  EXPECT_THAT(said, ElementsAre("resolved", "patrolonway"));
}

TEST_F(Units, BeginToWorkOnceTheCallerHasTalked) {
  Unit& unit = AddUnit("ve_polcar");
  StartQuietDuty();
  Scene& scene = PoliceScene();
  const auto call = scene.incidentInstance->conversation = std::make_shared<Conversation>("c");
  call->rolling = true;
  unit.EnqueueSolveIncidentTask(scene, true, true);
  PlayUntil([&] { return Gap(unit, scene.Position()) < 0.33f; });
  PlayFor(10);
  EXPECT_TRUE(call->canTriggerOnArrive);
  EXPECT_EQ(unit.Status(), UnitStatusType::IDLE);
  EXPECT_FALSE(unit.atOnsite);
  call->rolling = false;
  PlayUntil([&] { return unit.atOnsite; });
  EXPECT_EQ(unit.Status(), UnitStatusType::SOLVING_INCIDENT);
}

TEST_F(Units, TurnBackWhenTheirSceneEndsOnTheWay) {
  Unit& unit = AddUnit("ve_polcar");
  StartQuietDuty();
  Scene& scene = PoliceScene();
  Orders().MoveUnitsToScene({&unit}, scene, {}, true);
  Frames(5);
  scene.incidentScene->TimeOut();
  Frames(2);
  EXPECT_THAT(said, Contains("cancelled"));
  EXPECT_EQ(unit.Status(), UnitStatusType::IDLE);
  EXPECT_FALSE(unit.sirenOn || unit.GetTaskExecuter().move);

  Scene& next = PoliceScene();
  unit.squad->AddPassenger({.scene = next.incidentScene, .isSuspect = true});
  Orders().MoveUnitsToScene({&unit}, next, {}, true);
  Frames(5);
  next.incidentScene->TimeOut();
  PlayUntilIdle(unit);
  EXPECT_TRUE(unit.squad->Passengers().empty());
}

TEST_F(Units, PickUpOnlyScenesOfTheirServiceThatAreClose) {
  Unit &police = AddUnit("ve_polcar"), &fire = AddUnit("ve_firetruck");
  StartQuietDuty();
  Scene& scene = PoliceScene();
  EXPECT_EQ(police.FindSceneForUnit(scene.Position() + engine::Vector3{0.4f, 0, 0}), &scene);
  EXPECT_EQ(police.FindSceneForUnit(scene.Position() + engine::Vector3{0.6f, 0, 0}), nullptr);
  EXPECT_EQ(fire.FindSceneForUnit(scene.Position()), nullptr);
  police.MoveToPosition(scene.Position(), true);
  PlayUntil([&] { return !police.GetTaskExecuter().Current<MoveTask>(); });
  EXPECT_TRUE(police.GetTaskExecuter().Current<SolveSceneTask>());

  Unit& helicopter = AddUnit("ve_polheli");
  helicopter.MoveToPosition(PoliceScene(5000).Position(), true);
  helicopter.EnqueueMoveTask(RoadAwayFrom(helicopter));
  PlayUntil([&] { return !helicopter.GetTaskExecuter().HasTasksQueued(); });
  EXPECT_TRUE(helicopter.GetTaskExecuter().Current<SolveSceneTask>());
}

TEST_F(Units, ThatAreSentTogetherWaitForTheLastPoliceCar) {
  Unit &near = AddUnit("ve_polcar"), &far = AddUnit("ve_polcar");
  StartQuietDuty();
  Scene& scene = PoliceScene(500);
  near.PlaceAt(scene.Position());
  far.PlaceAt(RoadAwayFrom(near));
  for (Unit* unit : {&near, &far}) unit->TryEnqueueTask(std::make_shared<GoToTheSceneAndWaitTask>(scene, *unit, "Kim"));
  near.EnqueueSolveIncidentTask(PoliceScene(), false, true);
  PlayUntil([&] { return near.atOnsite; });
  EXPECT_EQ(near.atOnsite, scene.onsite) << "before what is queued";
  EXPECT_LT(Gap(far, scene.Position()), 0.33f);
}

TEST_F(Units, CarryPassengersToTheirStationWhereEachCountsForItsScene) {
  Unit& unit = AddUnit("ve_medtrans");
  StartQuietDuty();
  const auto a = PoliceScene().incidentScene, b = PoliceScene().incidentScene;
  EXPECT_FALSE(unit.squad->AddPassenger({.scene = a, .isSuspect = true}));
  EXPECT_THAT(std::exchange(errors, {}), ElementsAre("Something went wrong in AddTransportedOnsiteItemObject"));
  for (const auto& scene : {a, b, a}) ASSERT_TRUE(unit.squad->AddPassenger({.scene = scene}));
  unit.PlaceAt(RoadAwayFrom(unit));
  unit.TryBackToStation();
  Frames(2);
  EXPECT_EQ(unit.State(), UnitState::GOING_TO_POI);
  PlayUntilIdle(unit);
  EXPECT_EQ(a->injuredTransportedToHospital, 2);
  EXPECT_EQ(b->injuredTransportedToHospital, 1);
  EXPECT_THAT(said, ElementsAre("rtb", "inhospital", "resolved"));
  EXPECT_TRUE(unit.IsInNormalState() && unit.squad->isInBase);
}

TEST_F(Units, GoToTheStationThatWasNearestWhenTheyGotTheOrder) {
  Unit& unit = AddUnit("ve_polcar");
  StartQuietDuty();
  const engine::Vector3 station = unit.Position();
  engine::Vector3 other = station;
  for (const auto& one : Game().cityArea->GetPoisOfType(PoiType::POLICE_STATION))
    if (Gap(unit, one->GetPoint()) > 1) other = one->GetPoint();
  ASSERT_NE(other, station);
  unit.TryEnqueueTask(unit.GetMoveTask(other, false));
  unit.TryEnqueueTask(std::make_shared<GoToPOITask>(unit, PoiType::POLICE_STATION, true));
  PlayUntilIdle(unit);
  EXPECT_LT(Gap(unit, station), 0.1f);
}

TEST_F(Units, ReturnFromTheStationToASceneThatStillNeedsThem) {
  Unit& unit = AddUnit("ve_polcar");
  StartQuietDuty();
  Scene& scene = PoliceScene(5000);
  unit.squad->AddPassenger({.scene = scene.incidentScene, .isSuspect = true});
  unit.TryTransportToPOI(std::make_shared<TransportToPOITask>(unit, PoiType::POLICE_STATION, &scene));
  PlayUntil([&] { return unit.atOnsite; });
  EXPECT_EQ(scene.incidentScene->suspectsTransportedToJail, 1);

  const engine::Vector3 elsewhere = RoadAwayFrom(unit);
  PlayFor(60);
  scene.incidentScene->Ignore();
  Orders().MoveUnit(unit, elsewhere, true);
  PlayUntilIdle(unit);
  EXPECT_LT(Gap(unit, elsewhere), 0.02f);
}

TEST_F(Units, LeaveTheirStageBeforeTheyFollowANewOrder) {
  Unit& unit = AddUnit("ve_polcar");
  StartQuietDuty();
  Scene &first = PoliceScene(5000), &second = PoliceScene(5000);
  unit.EnqueueSolveIncidentTask(first, true, false);
  PlayUntil([&] { return !first.onsite->teamMembers.empty(); });
  Orders().MoveUnitsToScene({&unit}, second, {}, true);
  EXPECT_THAT(second.unitsOnWay, IsEmpty());
  PlayUntil([&] { return unit.solvingScene == &second; });
  EXPECT_THAT(first.onsite->units, IsEmpty());
}

TEST_F(Units, DigThemselvesOutOfTheSnow) {
  Unit& unit = AddUnit("ve_polcar");
  StartQuietDuty();
  UnitInSnowManager::TryToBuryUnitInSnow(unit);
  EXPECT_TRUE(unit.IsInNormalState());
  UnitInSnowManager::SpawnSquadIncident("no_such_type", unit);
  EXPECT_TRUE(unit.IsInNormalState());
  EXPECT_THAT(std::exchange(errors, {}), ElementsAre("No such ID! no_such_type"));
  Config::instance().devConfig.weatherConfig->buryUnitInSnowTest = true;
  UnitInSnowManager::TryToBuryUnitInSnow(unit);
  EXPECT_TRUE(unit.IsImmobilized());
  Frames(2);
  EXPECT_THAT(said, ElementsAre("stuckInSnow", "stuck"));
  PlayUntilIdle(unit);
  EXPECT_TRUE(IsOnDuty() && unit.IsInNormalState());
  EXPECT_THAT(said, ElementsAre("stuckInSnow", "stuck", "resolved"));
}

TEST_F(Units, ChangeTheirRouteOnTheWayForATargetThatMoves) {
  Unit& unit = AddUnit("ve_polcar");
  StartQuietDuty();
  const engine::Vector3 start = unit.Position();
  const auto move = std::make_shared<RoadMoveTask>(unit, RoadAwayFrom(unit), false);
  unit.TryEnqueueTask(move);
  PlayUntil([&] { return Gap(unit, start) > 0.5f; });
  const engine::Vector3 next = RoadAwayFrom(unit);
  EXPECT_TRUE(move->SearchForNewPath(next));
  EXPECT_FALSE(move->SearchForNewPath(next));
  PlayUntilIdle(unit);
  EXPECT_LT(Gap(unit, next), 0.02f);
}

TEST_F(Units, AScriptedFlightTakesTheTimeThatItIsGiven) {
  StartQuietDuty();
  auto& plane = application.world.Create("plane").Add<TaskExecuter>();
  plane.updateCategory = UpdateCategory::MAP_UNITS;
  plane.reachDistance = 0.5f;
  plane.EnqueueTask(std::make_shared<AirFlyTask>(plane, engine::Vector3{10, 0, 0}, 0, 60));
  PlayFor(30);
  EXPECT_NEAR(plane.Position().x, 5, 0.3f);
  PlayFor(28.5f);
  EXPECT_TRUE(plane.HasAnyTask());
  PlayFor(3.5f);
  EXPECT_FALSE(plane.HasAnyTask());
}

TEST_F(Units, FetchWaterAndStayStuckWhenTheyGetStuckOnTheWay) {
  Unit& unit = AddUnit("ve_firetruck");
  StartQuietDuty();
  unit.PlaceAt(RoadAwayFrom(unit));
  unit.squad->SubstractWater(1000);
  EXPECT_THAT(said, ElementsAre("need_water"));
  unit.TryBackToStation();
  Frames(5);
  unit.MakeImmobile(Hindrance::CLOSED_SCENE);
  Orders().MoveUnit(unit, RandomRoad(), true);
  Frames(5);
  EXPECT_EQ(unit.Status(), UnitStatusType::IMMOBILIZED);
  EXPECT_FALSE(unit.GetTaskExecuter().HasAnyTask());

  unit.squad->AddWater(1000 - unit.squad->WaterCapacity());
  unit.MakeMobile(Hindrance::CLOSED_SCENE);
  PlayFor(600);
  EXPECT_TRUE(unit.squad->IsTankFull());
}

TEST_F(Units, PatrolNearTheirPostWheneverTheyHaveNothingElseToDo) {
  Unit& unit = AddUnit("ve_polcar");
  unit.SetPatrolling(true);
  StartQuietDuty();
  const engine::Vector3 post = unit.Position();
  float farthest = 0;
  for (int i = 0; i < 60; ++i) PlayFor(5), farthest = std::max(farthest, Gap(unit, post));
  EXPECT_THAT(farthest, testing::AllOf(testing::Gt(0.5f), testing::Lt(2.5f)));
  EXPECT_EQ(unit.Status(), UnitStatusType::PATROLLING);
  unit.EnqueueMoveTask(post);
  EXPECT_TRUE(unit.GetTaskExecuter().Current<MoveTask>());
  PlayUntil([&] { return unit.GetTaskExecuter().Current<PatrolTask>(); });
  unit.SetPatrolling(false);
  EXPECT_EQ(unit.Status(), UnitStatusType::IDLE);
}

TEST_F(Units, PatrolAroundTheirPostThoughTheyBeganInAnotherDistrict) {
  Unit& unit = AddUnit("ve_polcar");
  StartQuietDuty();
  const auto isFarOff = [&](engine::Vector3 place) {
    return Gap(unit, place) > 1.5f &&
           Game().cityArea->GetDistrictForPoint(ToVector2WithoutY(place)) != unit.GetDistrict();
  };
  engine::Vector3 post = RandomRoad();
  while (!isFarOff(post)) post = RandomRoad();
  unit.squad->dispatcherAssignedToPlace = post;
  unit.SetPatrolling(true);
  PlayUntil([&] { return Gap(unit, post) < 0.1f; });
  float farthest = 0;
  for (int i = 0; i < 60; ++i) PlayFor(5), farthest = std::max(farthest, Gap(unit, post));
  EXPECT_THAT(farthest, testing::AllOf(testing::Gt(0.5f), testing::Lt(2)));
}

TEST_F(Units, PatrolInsteadOfCommutingToAPostFarOutsideTheDistricts) {
  Unit& unit = AddUnit("ve_polcar");
  StartQuietDuty();
  const auto outside = [](const CityPointNode& node) {
    const engine::Vector2 place = ToVector2WithoutY(node.position);
    return Game().cityArea->GetNearestDistrict(node.position)->shape.SelectionArea().DistanceTo(place);
  };
  const engine::Vector3 post =
      std::ranges::max_element(PathFinder::Current().graphs.front()->Nodes(), {}, outside)->position;
  unit.PlaceAt(post);
  unit.squad->dispatcherAssignedToPlace = post;
  unit.SetPatrolling(true);
  int returns = 0;
  for (int i = 0; i < 2; ++i) {
    PlayUntil([&] { return Gap(unit, post) > 2; });
    const float end = TimeController::TimeSinceDutyStart() + 1000;
    PlayUntil([&] { return Gap(unit, post) < 1 || TimeController::TimeSinceDutyStart() > end; });
    returns += Gap(unit, post) < 1;
  }
  EXPECT_LE(returns, 1);
}

TEST_F(Units, GoToAStationBeforeTheyPatrolIfNoDistrictHasTheirRoad) {
  Unit& unit = AddUnit("ve_polcar");
  StartQuietDuty();
  static const NavConnection nobodysRoad;
  unit.currentRoad = &nobodysRoad;
  unit.MoveToDistrict(nullptr);
  unit.SetPatrolling(true);
  EXPECT_TRUE(unit.GetTaskExecuter().Current<GoToPOITask>());
  unit.SetPatrolling(false);
  EXPECT_FALSE(unit.GetTaskExecuter().HasAnyTask());
  unit.MakeImmobile(Hindrance::CLOSED_SCENE);
  unit.SetPatrolling(true);
  unit.MakeMobile(Hindrance::CLOSED_SCENE);
  EXPECT_TRUE(unit.GetTaskExecuter().Current<GoToPOITask>());
}

TEST_F(Units, PatrolWhereTheyAreWhileAFireCutsThemOffFromTheirPost) {
  Unit& unit = AddUnit("ve_polcar");
  // All junctions of the patrol can be reached, its post can't.
  constexpr float REACHED = 2 * MAX_PATROL_RANGE;
  const engine::Vector3 here = unit.Position();
  engine::Vector3 post = RandomRoad();
  while (Distance(post, here) < REACHED + 1) post = RandomRoad();
  unit.squad->dispatcherAssignedToPlace = post;
  for (CityPointNode& node : PathFinder::Current().graphs.front()->Nodes())
    node.walkable = Distance(node.position, here) < REACHED || Distance(node.position, post) < 0.1f;
  unit.SetPatrolling(true);
  StartQuietDuty();
  float farthest = 0;
  for (int i = 0; i < 60; ++i) PlayFor(5), farthest = std::max(farthest, Gap(unit, here));
  EXPECT_GT(farthest, 0.1f);
  EXPECT_EQ(std::ranges::count(said, "unable"), 0);
}

TEST_F(Units, PatrolThoughTheRoadsEndJustBeforeTheirPost) {
  Unit& unit = AddUnit("ve_polcar");
  const auto fromRoad = [](engine::Vector3 place) {
    return Distance(PathFinder::Current().Nearest(place)->position, place);
  };
  engine::Vector3 post = unit.Position();
  for (int i = 0; i < 400 && fromRoad(post) < 0.25f; ++i)
    post = unit.Position() + engine::Vector3{(i % 20 - 10) / 5.0f, 0, (i / 20 - 10) / 5.0f};
  ASSERT_GT(fromRoad(post), 0.25f);
  Config::instance().devConfig.game->units.maxDistanceFromAssignedPositionWhilePatrolling = 0.04f;
  unit.squad->dispatcherAssignedToPlace = post;
  const engine::Vector3 here = PathFinder::Current().Nearest(post)->position;
  unit.PlaceAt(here);
  unit.SetPatrolling(true);
  StartQuietDuty();
  float farthest = 0;
  for (int i = 0; i < 30; ++i) PlayFor(5), farthest = std::max(farthest, Gap(unit, here));
  EXPECT_GT(farthest, 0.1f);
}

TEST_F(Units, ReportOnlyWhatTheyDoNow) {
  Unit& unit = AddUnit("ve_polcar");
  StartQuietDuty();
  Scene &first = PoliceScene(), &second = PoliceScene();
  Selection().SelectUnitWithoutDeselect(unit);
  const auto answersTo = [&](const std::function<void()>& order) {
    Wait(3);  // or it would be the same answer still
    said.clear();
    order();
    Frames(10);
    return said;
  };
  EXPECT_THAT(answersTo([&] { Orders().SendSelectedUnits(first, false); }), ElementsAre("goToIncident"));
  EXPECT_THAT(answersTo([&] { Orders().SendSelectedUnits(second, false); }), IsEmpty());
  EXPECT_THAT(answersTo([&] { Orders().MoveUnit(unit, RoadAwayFrom(unit), true); }), ElementsAre("go"));
}

TEST_F(Units, SayWhatTheyHaveFoundUnlessItWasNoticedBefore) {
  Unit& unit = AddUnit("ve_medvan");
  StartQuietDuty();
  Unit& sent = AddUnit("ve_polcar");
  const struct {
    const char* what;
    bool isSentTo;
    double pause;
    int told;
  } cases[] = {{"new", false, 6, 1}, {"soon after that", false, 3, 0}, {"noticed", true, 6, 0}};
  for (const auto& [what, isSentTo, pause, told] : cases) {
    Scene& scene = SpawnScene("<scene id='s'><policeWork/></scene>");
    if (isSentTo) Orders().EnqueueScene({&sent}, scene);
    unit.PlaceAt(scene.Position() + engine::Vector3{5, 0, 0});
    Wait(pause);
    said.clear();
    unit.PlaceAt(scene.Position());
    Frames(5);
    EXPECT_EQ(std::ranges::count(said, "spotted"), told) << what;
    EXPECT_TRUE(scene.spoted);
    scene.incidentScene->Solve(true);
  }
}

TEST(Patrols, GoFarWhereTheyCan) {
  const engine::Vector3 here, close{0.5f, 0, 0}, far{0.7f, 0, 0};
  EXPECT_THAT(PatrolTargets({here, close, far}, here), ElementsAre(far));
  EXPECT_THAT(PatrolTargets({here, close}, here), ElementsAre(here, close));
}

TEST_F(Units, StandStillUntilTheLastReasonForItIsGone) {
  Unit &bike = AddUnit("ve_polbike"), &buried = AddUnit("ve_polbike"), &car = AddUnit("ve_polcar");
  buried.MakeImmobile(Hindrance::SNOW);
  SetWeather(0, 3, true);
  EXPECT_TRUE(bike.IsImmobilizedByWeather());
  EXPECT_FALSE(car.IsImmobilized());
  SetWeather(0, 3, false);
  EXPECT_TRUE(bike.IsInNormalState());
  EXPECT_TRUE(buried.IsImmobilized());
  SetWeather(0, 3, true);
  buried.MakeMobile(Hindrance::SNOW);
  EXPECT_TRUE(buried.IsImmobilizedByWeather());
  SetWeather(0, 3, false);
  EXPECT_TRUE(buried.IsInNormalState());
}

TEST_F(Units, AreAStationFromTheirDeploymentToTheDutysEnd) {
  Unit& unit = AddUnit("ve_medpost");
  const size_t before = Game().cityArea->Stations().size();
  EXPECT_FALSE(unit.CanDeploy());
  StartQuietDuty();
  unit.PlaceAt(RoadAwayFrom(unit));
  unit.DeployPoi();
  EXPECT_EQ(unit.Status(), UnitStatusType::DEPLOYED);
  PlayUntil([&] { return Game().cityArea->Stations().size() == before + 1; });
  Game().EndDuty(false);
  EXPECT_EQ(unit.Status(), UnitStatusType::IDLE);
  EXPECT_EQ(Game().cityArea->Stations().size(), before);
}

TEST_F(Units, ThatAreLostStayUntilTheirSceneEnds) {
  const engine::Ref<Unit> unit = &AddUnit("ve_polcar");
  StartQuietDuty();
  Scene& scene = PoliceScene(5000);
  unit->EnqueueSolveIncidentTask(scene, true, false);
  Frames(2);
  for (const auto& member : std::vector(unit->squad->members)) LevelDataHelper::TeamMemberInjured(member, 0);
  Selection().SelectUnit(*unit);
  EXPECT_EQ(unit->Status(), UnitStatusType::DEAD);
  EXPECT_FALSE(unit->isSelected);
  scene.incidentScene->Ignore();
  Frames(2);
  EXPECT_FALSE(unit);
  EXPECT_THAT(Level().squads, IsEmpty());
}

TEST_F(Units, BelongToTheDistrictOfTheirRoad) {
  Unit& unit = AddUnit("ve_polcar");
  const auto squad = unit.squad;
  const auto home = unit.GetDistrict();
  const auto& districts = Game().cityArea->districts;
  const auto& other = districts[districts[0] == home ? 1 : 0];
  Game().squadSpawner->RemoveSquad(squad);
  Unit& again = *Game().squadSpawner->SpawnSquad(squad, other.get());
  EXPECT_EQ(again.GetDistrict(), home) << "where it stands, not where its last duty left it";
  again.MoveToDistrict(other);
  again.currentRoad = nullptr;
  again.CheckIfAreaChanged();
  EXPECT_EQ(again.GetDistrict(), other);
  again.currentRoad = squad->AssignedToRoad.lock().get();
  again.CheckIfAreaChanged();
  EXPECT_EQ(again.GetDistrict(), home);
}

TEST_F(Units, StandInTheOrderOfTheirCardsAlsoAfterLoading) {
  for (const char* vehicle : {"ve_polcar", "ve_medvan", "ve_polvan"}) AddUnit(vehicle);
  const auto numbers = [] {
    std::vector<int> order;
    for (const auto& unit : Game().unitList) order.push_back(unit->squad->number);
    return order;
  };
  std::swap(Level().squads[0], Level().squads[2]);
  LevelDataHelper::UpdateSquadList();
  EXPECT_THAT(numbers(), ElementsAre(1, 2, 3));
  for (const auto& squad : Level().squads) Game().squadSpawner->RemoveSquad(squad);
  Game().squadSpawner->SpawnSquads();
  EXPECT_THAT(numbers(), ElementsAre(1, 2, 3));
}

TEST_F(Units, AreInBaseAgainWhenADutyBeginsAtTheirPost) {
  Unit &home = AddUnit("ve_polcar"), &away = AddUnit("ve_polcar");
  away.PlaceAt(away.Position() + engine::Vector3{5, 0, 5});
  for (const Unit* unit : {&home, &away}) unit->squad->isInBase = false;
  StartQuietDuty();
  EXPECT_TRUE(home.squad->isInBase);
  EXPECT_FALSE(away.squad->isInBase);
}

TEST_F(Units, ThatCameAsReinforcementsLeaveWithTheDuty) {
  AddUnit("ve_polcar");
  StartQuietDuty();
  Scene& scene = PoliceScene();
  const auto squad = InitialSquadGenerator::GenerateRandom(Level(), "ve_polvan");
  squad->reinforcements = true;
  Game().squadSpawner->SpawnReinforcement(squad, scene.Position(), &scene, "Van");
  EXPECT_THAT(scene.unitsOnWay, ElementsAre(squad->unit));
  EXPECT_THAT(said, ElementsAre("reinforcement"));
  Game().EndDuty(false);
  EXPECT_EQ(Game().unitList.size(), 1);
  EXPECT_FALSE(squad->unit);
}

TEST_F(Units, ThatCameAsReinforcementsGoAsNearAsTheRoadsLead) {
  StartQuietDuty();
  const auto squad = InitialSquadGenerator::GenerateRandom(Level(), "ve_polvan");
  squad->reinforcements = true;
  const Unit& unit = *Game().squadSpawner->SpawnReinforcement(squad, {500, 0, 500}, nullptr, "Van");
  const engine::Vector3 start = unit.Position();
  PlayFor(20);
  EXPECT_GT(Gap(unit, start), 0.1f);
  EXPECT_THAT(said, Not(Contains("unable")));
}

TEST_F(Units, AreSelectedInTurnAndByGroup) {
  Unit &a = AddUnit("ve_polcar"), &lost = AddUnit("ve_polcar"), &c = AddUnit("ve_medvan");
  StartQuietDuty();
  lost.SetState(UnitState::DEAD);
  const auto& selected = Selection().SelectedUnits();
  Selection().SelectUnit(a);
  Selection().SelectNextUnit();
  EXPECT_THAT(selected, ElementsAre(&c));
  for (Unit* unit : {&a, &a}) Selection().SelectUnitWithoutDeselect(*unit);
  Selection().SelectNextUnit();
  EXPECT_THAT(selected, ElementsAre(&c, &a));

  Selection().CreateUnitGroup(0);
  Selection().DeselectUnit(a);
  Selection().CreateUnitGroup(0);
  Selection().SelectUnit(c);
  EXPECT_THAT(selected, IsEmpty());
  Selection().CreateUnitGroup(0);
  Selection().SelectUnitGroup(0);
  EXPECT_THAT(selected, ElementsAre(&c));
  EXPECT_EQ(c.GroupsLabel(), " [1]");
  EXPECT_THAT(*Level().unitGroups[0], ElementsAre(c.squad));

  Selection().SelectUnitGroup(1);
  EXPECT_THAT(selected, ElementsAre(&c)) << "there is no such group";
  LevelDataHelper::RemoveSquad(c.squad, false);
  Selection().SelectUnit(a);
  Selection().SelectUnitGroup(0);
  EXPECT_THAT(selected, IsEmpty()) << "the group has lost its squads";
  Selection().CreateUnitGroup(1);
  Selection().SelectUnit(a);
  Selection().SelectUnitGroup(1);
  EXPECT_THAT(selected, IsEmpty()) << "it was made of nobody";
}

TEST_F(Units, UnderADispatcherSpeakOnlyToThePlayerOrInNeed) {
  Unit& unit = AddUnit("ve_polcar");
  const auto dispatcher = Dispatcher::RandomDispatcher();
  dispatcher->AssignToArea(*unit.GetDistrict());
  StartQuietDuty();
  for (const RadioLine line : {RadioLine::CHECKED, RadioLine::UNDER_FIRE}) unit.TellOnRadio(line);
  for (int i = 0; i < 3; ++i) Selection().SelectUnit(unit);
  EXPECT_THAT(said, ElementsAre("underfire", "choose"));
  Orders().MoveUnit(unit, unit.Position(), true);
  EXPECT_FALSE(unit.ControlledByDispatcher());
  unit.AbortAllTasks();
  Frames(2);
  EXPECT_TRUE(unit.ControlledByDispatcher());
}

TEST(RadioTexts, ExistForEveryWordingInBothLanguages) {
  const HeadlessGame game;
  for (const char* language : {"de-DE", "en-US"}) {
    LXManager::SetCurrentLocSet(language);
    for (const RadioMessage& message : RadioMessages())
      for (int variant = 0; variant < std::max(message.variants, 1); ++variant) {
        const std::string name = std::string(message.id) + (message.variants ? "_" + std::to_string(variant) : "");
        EXPECT_TRUE(LXManager::LocDict().contains("text.radio.rvoice_" + name + "_short")) << language << " " << name;
      }
  }
}

}  // namespace
}  // namespace corvantis
