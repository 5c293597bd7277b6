#include <gmock/gmock.h>

#include "city/cityarea.h"
#include "city/district.h"
#include "city/location.h"
#include "core/math/vectors.h"
#include "dispatch/dispatchercontroller.h"
#include "dispatch/scenedispatcherinfo.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/isceneinteraction.h"
#include "incidents/map/scenehints.h"
#include "map/paths/citypointnode.h"
#include "map/paths/pathfinder.h"
#include "onsite/onsitescene.h"
#include "staff/dispatcher.h"
#include "staff/squad.h"
#include "support/dutygame.h"
#include "units/command/unitorders.h"
#include "units/map/unit.h"
#include "units/radio/radio.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// One dispatcher has the whole city.
struct HiredDispatcher : testing::Test {
  HiredDispatcher() {
    person->ActionsPerMinute = 5;
    for (const auto& district : game.Game().cityArea->districts) person->AssignToArea(*district);
    game.StartQuietDuty();
  }

  // In the district of the first fire engine.
  Scene& Spawn(const std::string& elements, const std::string& properties = "") {
    const auto type = WrittenType("<incident id='rep_test'><scene properties='timeToReact = 2000;" + properties + "'>" +
                                  elements + "</scene></incident>");
    const auto engine = std::ranges::find(game.Game().unitList, ObjectType::FIRE, &Unit::SquadType);
    const auto instance = IncidentInstance::Builder{type, (*engine)->GetDistrict()}.Build();
    Scene& scene = *game.Game().incidentSpawner->SpawnIncident(instance)->scenes.at(0);
    game.Frames(2);  // until it has joined the district
    return scene;
  }
  void Act(int times = 1) {
    while (times-- > 0) controller.MakeAction(), game.Frames(2);
  }
  static std::vector<ObjectType> Coming(const Scene& scene) {
    std::vector<ObjectType> services;
    for (const Unit* unit : scene.unitsOnWay) services.push_back(unit->SquadType());
    return services;
  }
  // All but the first of this service are kept from the dispatcher.
  Unit& OnlyUnit(ObjectType service) {
    Unit* kept = nullptr;
    for (Unit* unit : game.Game().unitList)
      if (!kept && unit->SquadType() == service)
        kept = unit;
      else
        unit->squad->SetUsableByDispatcher(false);
    return *kept;
  }

  static constexpr const char* FIRE = "<fireWork id='fire' properties='workAmount = 80'/>";
  DutyGame game;
  const std::shared_ptr<Dispatcher> person = Dispatcher::RandomDispatcher();
  DispatcherController controller{*person};
};

TEST_F(HiredDispatcher, SendsTheServiceThatIsNeededAtHisPaceUntilTheSceneIsSolved) {
  Scene& scene = Spawn(FIRE);
  const auto data = scene.incidentScene;
  game.PlayFor(10);
  EXPECT_THAT(Coming(scene), IsEmpty());
  game.PlayFor(4);
  EXPECT_THAT(Coming(scene), ElementsAre(ObjectType::FIRE));
  game.PlayUntil([&] { return data->HasEnded(); });
  EXPECT_EQ(data->solveType, SolveType::SOLVED);
  EXPECT_THAT(data->GenerateAAR(), testing::HasSubstr(person->FullName()));
  EXPECT_THAT(game.errors, IsEmpty());
}

TEST_F(HiredDispatcher, ServesTheUrgentFirstAndLetsAUnitFinishItsWay) {
  OnlyUnit(ObjectType::FIRE);
  const Scene &calm = Spawn(FIRE), &urgent = Spawn(FIRE, "timeToReact = 500");
  Act();
  const size_t lines = urgent.incidentScene->aarMessages.size();
  Act(5);
  EXPECT_THAT(Coming(calm), IsEmpty());
  EXPECT_THAT(Coming(urgent), ElementsAre(ObjectType::FIRE));
  EXPECT_EQ(urgent.incidentScene->aarMessages.size(), lines);
}

TEST_F(HiredDispatcher, LeavesAChaseToThePolice) {
  const Scene& scene = Spawn(std::string(FIRE) + "<policeWork id='stop' properties='workAmount = 20'/>",
                             "onMove = True; vehicle = ve_truck");
  Act();
  EXPECT_THAT(Coming(scene), ElementsAre(ObjectType::POLICE));
}

TEST_F(HiredDispatcher, HelpsInTheNextDistrict) {
  Unit& engine = OnlyUnit(ObjectType::FIRE);
  const Scene& scene = Spawn(FIRE);
  const auto isNextDoor = [&](engine::Vector3 place) {
    const float distance = Distance(place, scene.Position());
    return distance > 3 && distance < 8 &&
           game.Game().cityArea->GetDistrictForPoint(ToVector2WithoutY(place)) != scene.MyDistrict();
  };
  engine::Vector3 place;
  while (!isNextDoor(place)) place = game.Game().cityArea->GetPoiOfType(PoiType::ROAD)->position;
  engine.PlaceAt(place);
  engine.OnPlaced(place);
  engine.CheckIfAreaChanged();
  ASSERT_NE(engine.GetDistrict(), scene.MyDistrict());
  Act();
  EXPECT_THAT(Coming(scene), ElementsAre(ObjectType::FIRE));
}

TEST_F(HiredDispatcher, LeavesAloneWhatThePlayerOrdersOrHeHasLost) {
  Unit& engine = OnlyUnit(ObjectType::FIRE);
  const Scene& scene = Spawn(FIRE);
  game.Game().unitOrders->MoveUnit(engine, scene.Position(), true);
  Act();
  EXPECT_THAT(Coming(scene), IsEmpty());

  engine.AbortAllTasks();
  engine.ReturnToDispatcher();
  engine.GetDistrict()->RemoveDispatcher();
  Act();
  EXPECT_THAT(Coming(scene), IsEmpty());
  EXPECT_FALSE(engine.ControlledByDispatcher());

  person->AssignToArea(*engine.GetDistrict());
  Act();
  EXPECT_THAT(Coming(scene), ElementsAre(ObjectType::FIRE));

  engine.MakeImmobile(Hindrance::CLOSED_SCENE);
  game.Game().unitOrders->EnqueueScene({&engine}, Spawn(FIRE));
  engine.MakeMobile(Hindrance::CLOSED_SCENE);
  EXPECT_FALSE(engine.ControlledByDispatcher());
}

TEST_F(HiredDispatcher, OrdersAFullAmbulanceToTheHospitalOnceThoughItDrivesThereUnasked) {
  Unit& ambulance = OnlyUnit(ObjectType::MEDICAL);
  const auto scene = Spawn(FIRE).incidentScene;
  while (ambulance.squad->AddPassenger({.scene = scene})) continue;
  for (const auto& district : game.Game().cityArea->districts)
    if (const auto road = district->GetPoiOfType(PoiType::ROAD); Distance(road->position, ambulance.Position()) > 2)
      ambulance.PlaceAt(road->position);
  ambulance.TryBackToStation();
  game.Frames(2);
  const ITask* unasked = ambulance.CurrentTask();
  Act();
  const ITask* ordered = ambulance.CurrentTask();
  EXPECT_NE(ordered, unasked);
  Act(3);
  EXPECT_EQ(ambulance.CurrentTask(), ordered);
  game.PlayUntil([&] { return ambulance.squad->Passengers().empty(); });
}

TEST_F(HiredDispatcher, SendsTheOnlyAmbulanceBackForTheNextPatient) {
  Unit& ambulance = OnlyUnit(ObjectType::MEDICAL);
  const std::string patient = "<injured properties='hp = 90; needsHospital = True'/>";
  const auto scene = Spawn(patient + patient + patient + patient + patient).incidentScene;
  while (ambulance.squad->AddPassenger({.scene = scene})) continue;
  game.PlayUntil([&] { return scene->HasEnded(); });
  EXPECT_EQ(scene->solveType, SolveType::SOLVED);
}

TEST_F(HiredDispatcher, CountsOnASeatForWhoeverIsToBeArrestedAlsoOnceHeIsGone) {
  Scene& scene = Spawn("<suspect id='thief' properties='prison = True'/><policeWork properties='workAmount = 50'/>");
  EXPECT_EQ(SceneDispatcherInfo(scene).police.needTransport, 1);
  scene.incidentScene->ItemsOf<IncidentSuspect>().front()->isActive = false;
  scene.incidentScene->sceneHints->UpdateShowInHint();
  EXPECT_FALSE(scene.incidentScene->sceneHints->Has(HintType::ARREST));
  EXPECT_EQ(SceneDispatcherInfo(scene).police.needTransport, 1);
}

TEST_F(HiredDispatcher, GivesUpAnOrderThatLeadsNowhereButKeepsTheUnit) {
  Unit& engine = OnlyUnit(ObjectType::FIRE);
  for (const auto& district : game.Game().cityArea->districts)
    if (const auto road = district->GetPoiOfType(PoiType::ROAD); Distance(road->position, engine.Position()) > 2)
      engine.squad->dispatcherAssignedToPlace = road->position;
  const ::engine::Vector3 home = engine.Position(), post = *engine.squad->dispatcherAssignedToPlace;
  const auto open = [=](bool roads) {
    for (CityPointNode& node : PathFinder::Current().graphs.front()->Nodes())
      node.walkable = roads || Distance(node.position, home) < 0.1f || Distance(node.position, post) < 0.1f;
  };
  open(false);
  int orders = 0;
  ::engine::Subscriber counter;
  engine.OnStatusChanged.Add(&counter, [&](UnitStatusType status) { orders += status == UnitStatusType::GOING; });
  for (int action = 0; action < 6; ++action) Act(), game.PlayUntil([&] { return !engine.CurrentTask(); });
  EXPECT_EQ(orders, 3);
  open(true);

  const Scene& scene = Spawn(FIRE);
  Act();
  EXPECT_THAT(Coming(scene), ElementsAre(ObjectType::FIRE));
}

TEST_F(HiredDispatcher, GivesUpAnUrgentIncidentThatNoRoadLeadsTo) {
  OnlyUnit(ObjectType::FIRE);
  const Scene &calm = Spawn(FIRE), &urgent = Spawn(FIRE, "timeToReact = 100");
  for (CityPointNode& node : PathFinder::Current().graphs.front()->Nodes())
    node.walkable = Distance(node.position, urgent.Position()) > 1.5f;
  Act(12);
  EXPECT_THAT(Coming(calm), ElementsAre(ObjectType::FIRE));
}

// The medics can't reach their patient without the engine's crew, who need medics first at theirs.
TEST_F(HiredDispatcher, CallsACrewAwayFromItsPatientOnceAllWaitForEachOther) {
  Unit& ambulance = OnlyUnit(ObjectType::MEDICAL);
  Unit& engine = **std::ranges::find(game.Game().unitList, ObjectType::FIRE, &Unit::SquadType);
  engine.squad->SetUsableByDispatcher(true);
  std::vector<std::shared_ptr<const IncidentScene>> scenes;
  const auto place = [&](Unit& unit, const std::string& elements) {
    Scene& scene = Spawn(elements);
    unit.PlaceAt(scene.Position());
    unit.OnPlaced(scene.Position());
    scene.sceneInteraction->InteractAsDispatcher(scene, unit, person->FullName());
    scenes.push_back(scene.incidentScene);
  };
  place(engine, R"(<medicalWork id='sedate' properties='workAmount = 50'/>
                   <techWork id='window' properties='workAmount = 50; onlyFor = FIREFIGHTERS; blockedBy = sedate'/>
                   <injured id='patient' properties='hp = 90; needsHospital = True; blockedBy = window'/>)");
  place(ambulance, R"(<techWork id='wreck' properties='workAmount = 50; onlyFor = FIREFIGHTERS'/>
                      <injured id='driver' properties='hp = 90; needsHospital = True; blockedBy = wreck'/>)");
  game.PlayFor(TimeController::DutyTime());
  for (const Unit* unit : {&engine, &ambulance})
    EXPECT_TRUE(unit->atOnsite && !unit->atOnsite->CanInterruptScene(*unit->squad)) << unit->squad->Name;

  game.PlayFor(GameManager::LONGEST_STANDSTILL);
  for (const auto& scene : scenes) EXPECT_EQ(scene->solveType, SolveType::SOLVED);
}

TEST_F(HiredDispatcher, CallsForHelpWithMoreThanThreeScenesAUnit) {
  OnlyUnit(ObjectType::POLICE);
  int calls = 0;
  engine::Subscriber counter;
  game.Game().radio->Said.Add(
      &counter, [&](const RadioReport& report) { calls += report.message->line == RadioLine::NEED_HELP; });
  for (int i = 0; i < 3; ++i) Spawn(FIRE);
  Act();
  EXPECT_EQ(calls, 0);
  Spawn(FIRE);
  Act(3);
  EXPECT_EQ(calls, 1);
}

}  // namespace
}  // namespace corvantis
