#include <gmock/gmock.h>

#include "city/citytilemap.h"
#include "core/geo/metricunits.h"
#include "incidents/live/incidentscene.h"
#include "map/roads/roadgraph.h"
#include "onsite/items/onsiteitemobject.h"
#include "onsite/onsitescene.h"
#include "onsite/stage/escape.h"
#include "support/gametexts.h"
#include "support/unitgame.h"
#include "units/chase/chasetask.h"
#include "units/chase/policemarks.h"
#include "units/chase/scenemovement.h"
#include "units/radio/radio.h"

namespace corvantis {
namespace {

class Chase : public testing::Test, public UnitGame, public engine::Subscriber {
 protected:
  Chase() { SetWeather(0, 0, false); }
  ~Chase() override { EXPECT_THAT(errors, testing::IsEmpty()); }

  Scene& Runner(const std::string& properties = "", const std::string& elements = "") {
    StartQuietDuty();
    return SpawnScene(R"(<scene id="s" properties="timeToReact = 5000; onMove = True; vehicle = ve_truck; )" +
                      properties + R"("><policeWork id="w" properties="workAmount = 20"/>)" + elements + "</scene>");
  }
  // From where the runner set out, when that has a head start.
  void SendAfter(Unit& unit, Scene& scene) {
    const engine::Vector3 start = scene.Position();
    PlayFor(20);
    unit.PlaceAt(start);
    unit.EnqueueSolveIncidentTask(scene, true, true);
  }
  static std::shared_ptr<RoadGraph> Roads() { return Game().cityTileMap->roadGraph; }
  static int MarkedNodes() { return std::ranges::count_if(Roads()->Nodes(), &CityPointNode::overlays); }
};

TEST_F(Chase, LeftAloneARunnerGetsOutOfTheCityAndTimesOut) {
  Scene& scene = Runner();
  const auto data = scene.incidentScene;
  const auto wayOut = Game().cityArea->GetFarthestSpawnpointOfType(PoiType::BORDER_ROAD, scene.Position());
  EXPECT_NEAR(MetricUnits::ToNormalKmH(SceneMovement::Of(scene)->GetTaskExecuter().maxSpeed), 48, 0.01);
  PlayUntil([&] { return scene.HasEnded(); });
  EXPECT_EQ(data->solveType, SolveType::TIMEOUT);
  EXPECT_GT(scene.timeToReact, 0);
  EXPECT_LT(Distance(scene.Position(), wayOut.position), 0.5);
  EXPECT_THAT(data->GenerateAAR(), testing::HasSubstr("They got away."));
}

class ChaseBy : public Chase, public testing::WithParamInterface<const char*> {};
INSTANTIATE_TEST_SUITE_P(Police, ChaseBy, testing::Values("ve_polcar", "ve_polvan", "ve_polheli"));

TEST_P(ChaseBy, TheRunnerIsWornDownStoppedAndDealtWith) {
  Unit& unit = AddUnit(GetParam());
  Scene& scene = Runner("avoidPolice = 1");
  const auto data = scene.incidentScene;
  const float topSpeed = unit.GetTaskExecuter().maxSpeed;
  std::vector<std::string_view> said;
  Game().radio->Said.Add(this, [&](const RadioReport& report) { said.push_back(report.message->id); });
  SendAfter(unit, scene);
  PlayUntil([&] {
    EXPECT_GE(SceneMovement::Of(scene)->GetTaskExecuter().speed, 0);
    return !SceneMovement::IsOnMove(scene);
  });
  ASSERT_FALSE(scene.HasEnded());
  EXPECT_EQ(unit.Status(), UnitStatusType::CHASING);
  EXPECT_EQ(data->location->position, scene.Position());

  PlayUntil([&] { return data->HasEnded(); });
  EXPECT_EQ(data->solveType, SolveType::SOLVED);
  EXPECT_LT(Distance(unit.Position(), data->location->position), 0.1);
  EXPECT_EQ(unit.GetTaskExecuter().maxSpeed, topSpeed);
  EXPECT_EQ(std::ranges::count(said, "chase_start"), 1);
  EXPECT_EQ(std::ranges::count(said, "goToIncident"), 0) << "it is there";
  EXPECT_EQ(MarkedNodes(), 0);
}

TEST_F(Chase, AHelicopterAloneCatchesARunnerThatStandsBetweenTwoCrossings) {
  Unit& unit = AddUnit("ve_polheli");
  Scene& scene = Runner();
  TaskExecuter& runner = SceneMovement::Of(scene)->GetTaskExecuter();
  PlayUntil([&] { return Distance(runner.Position(), runner.AttachedToNode()) > 0.2f; });
  runner.maxSpeed = 0;
  unit.EnqueueSolveIncidentTask(scene, true, true);
  PlayUntil([&] { return unit.atOnsite; });
}

TEST_F(Chase, AnAmbulanceOnlyTrailsItAndHoldsItsTime) {
  Unit& unit = AddUnit("ve_medcar");
  Scene& scene = Runner();
  const TaskExecuter& runner = SceneMovement::Of(scene)->GetTaskExecuter();
  const float topSpeed = unit.GetTaskExecuter().maxSpeed, runnersSpeed = runner.maxSpeed;
  SendAfter(unit, scene);
  PlayUntil([&] { return !scene.IsCountingDown(); });
  EXPECT_FLOAT_EQ(unit.GetTaskExecuter().maxSpeed, 0.9f * runnersSpeed);
  EXPECT_EQ(runner.maxSpeed, runnersSpeed);

  unit.AbortAllTasks();
  EXPECT_TRUE(scene.IsCountingDown());
  EXPECT_EQ(unit.GetTaskExecuter().maxSpeed, topSpeed);
  EXPECT_FALSE(unit.GetTaskExecuter().move);
}

TEST_F(Chase, AScriptedRunnerIsNeverCaughtAndItsEndFreesThePursuer) {
  Unit& unit = AddUnit("ve_polcar");
  Scene& scene = Runner("scripted = True");
  const auto data = scene.incidentScene;
  const float topSpeed = unit.GetTaskExecuter().maxSpeed;
  SendAfter(unit, scene);
  std::vector<std::string_view> said;
  Game().radio->Said.Add(this, [&](const RadioReport& report) { said.push_back(report.message->id); });
  PlayUntilIdle(unit);
  EXPECT_THAT(said, testing::ElementsAre("chase_start"));
  EXPECT_EQ(data->solveType, SolveType::TIMEOUT);
  EXPECT_EQ(unit.Status(), UnitStatusType::IDLE);
  EXPECT_EQ(unit.GetTaskExecuter().maxSpeed, topSpeed);
}

TEST_F(Chase, WithoutAnOrderForTheSceneItEndsWithThatToo) {
  Unit &car = AddUnit("ve_polcar"), &helicopter = AddUnit("ve_polheli");
  Scene& scene = Runner("scripted = True");
  const float topSpeed = car.GetTaskExecuter().maxSpeed;
  for (Unit* unit : {&car, &helicopter}) unit->EnequeueChaseTask(*SceneMovement::Of(scene));
  EXPECT_TRUE(car.GetTaskExecuter().Current<ChaseTask>() && !helicopter.CurrentTask());
  PlayFor(60);
  EXPECT_EQ(car.Status(), UnitStatusType::CHASING);
  scene.incidentScene->Ignore();
  PlayUntilIdle(car);
  EXPECT_EQ(car.Status(), UnitStatusType::IDLE);
  EXPECT_EQ(car.GetTaskExecuter().maxSpeed, topSpeed);
}

TEST_F(Chase, WhenAScriptStopsItFarAheadThePursuerDrivesThere) {
  Unit& unit = AddUnit("ve_horse");
  Scene& scene = Runner("", R"x(<timer id="t" properties="time = 60" actionOnEnd="StopSceneMovement(s)"/>)x");
  SendAfter(unit, scene);
  PlayUntil([&] { return !SceneMovement::IsOnMove(scene); });
  const engine::Vector3 stop = scene.Position();
  ASSERT_GT(Distance(unit.Position(), stop), 0.2);
  PlayUntil([&] { return unit.atOnsite != nullptr; });
  EXPECT_EQ(scene.Position(), stop);
  EXPECT_LT(Distance(unit.Position(), stop), 0.05);
}

TEST_F(Chase, AScriptStopsTheRunnerOfItsOwnIncidentElseAnothers) {
  Scene &first = Runner(), &second = SpawnScene(R"(<scene id="s" properties="onMove = True; vehicle = ve_truck"/>)");
  const Scene& witness = SpawnScene("<scene id='w'/>");
  const auto stopFrom = [](const Scene& scene) {
    scene.incidentInstance->Exec(engine::Value(), {"script", "StopSceneMovement(s)"});
  };
  stopFrom(second);
  EXPECT_TRUE(SceneMovement::IsOnMove(first));
  EXPECT_FALSE(SceneMovement::IsOnMove(second));
  stopFrom(witness);
  EXPECT_FALSE(SceneMovement::IsOnMove(first));
}

TEST_F(Chase, ASuspectWhoFleesFromAStageDrivesOffAndBlocksNothingThere) {
  const GameTexts texts;
  StartQuietDuty();
  Scene& scene = SpawnScene(R"(<scene id="s"><policeWork id="w" properties="workAmount = 20; blockedBy = a"/>
      <suspect id="a" properties="prison = True; aggressiveness = 1"/></scene>)");
  ASSERT_TRUE(std::ranges::any_of(scene.onsite->onsiteItems, &OnsiteItemObject::IsBlocked));
  TryRunAwayWithSuspects(*scene.onsite);
  const Scene* flight = scene.incident->FindScene("rep_run_away");
  ASSERT_TRUE(flight);
  EXPECT_THAT(flight->incidentScene->presetDescription, testing::HasSubstr("gotten away"));
  PlayFor(40);
  EXPECT_TRUE(std::ranges::none_of(scene.onsite->onsiteItems, &OnsiteItemObject::IsBlocked));
  EXPECT_GT(Distance(flight->Position(), scene.Position()), 0.2);
}

TEST_F(Chase, ARunnerDodgesPoliceOnItsWay) {
  Unit& unit = AddUnit("ve_polcar");
  Scene& scene = Runner("avoidPolice = 1");
  SceneMovement& runner = *SceneMovement::Of(scene);
  PlayUntil([&] { return !runner.track.empty(); });
  const auto planned = runner.GetTaskExecuter().move->RouteAhead();
  // The crossing in the thick of town, where there are other streets to take.
  const NavNode* post = nullptr;
  size_t most = 0;
  for (const NavNode& junction : Roads()->GetNavNodes()) {
    const size_t around = Roads()->GetPointNodesForCubeTile(junction.position, 0.4f).size();
    if (junction.egress.size() >= 4 && Distance(junction.position, scene.Position()) > 1 && around > most &&
        std::ranges::count(planned, junction.graphNode->position))
      post = &junction, most = around;
  }
  ASSERT_TRUE(post);
  unit.currentNode = post;
  PlayUntil([&] { return scene.HasEnded(); });
  EXPECT_EQ(std::ranges::count(runner.track, post->graphNode, &MaybeGraphNode::node), 0);
  EXPECT_EQ(MarkedNodes(), 0);
}

TEST_F(Chase, MarksMayOverlapAndGoInAnyOrder) {
  const auto junctions = Roads()->GetNavNodes();
  const NavNode* first = &junctions[0];
  const NavNode* neighbour = &junctions[Roads()->ExitsOf(0).front().to];
  std::optional<PoliceMarks> both(std::in_place, Roads(), std::vector{first, neighbour});
  std::optional<PoliceMarks> one(std::in_place, Roads(), std::vector{first});
  both.reset();
  EXPECT_GT(first->graphNode->overlays, 0);
  one.reset();
  EXPECT_EQ(MarkedNodes(), 0);
}

}  // namespace
}  // namespace corvantis
