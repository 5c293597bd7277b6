#include "units/search/search.h"

#include <gmock/gmock.h>

#include "city/facilityinstance.h"
#include "facilities/facilitiesmanager.h"
#include "facilities/facilitylabeltemplate.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "onsite/onsitescene.h"
#include "simulation/gridsparent.h"
#include "staff/teammember.h"
#include "support/logrecord.h"
#include "support/unitgame.h"
#include "units/command/unitorders.h"
#include "units/orders/gotothesceneandwaittask.h"
#include "units/orders/solvescenetask.h"
#include "units/orders/transporttopoitask.h"
#include "units/radio/radio.h"
#include "units/radio/radiomessage.h"
#include "units/search/searchgrids.h"

namespace corvantis {
namespace {

struct GridSearch : testing::Test {
  GridSearch() { game.StartQuietDuty(); }

  void Begin(int work) {
    incident = &game.SpawnScenes(engine::Format(
        R"(<scene id="area" properties="searchArea = 3; searchWork = {0}; searchSceneId = found; timeToReact = 5000"/>
           <scene id="found" properties="delayedSpawn = True"><policeWork id="w" properties="workAmount = 20"/></scene>)",
        work));
    scene = incident->scenes.at(0);
  }
  GridResolver CellWhere(bool containsTarget) const {
    return *std::ranges::find(scene->search->Cells(), containsTarget, &GridResolver::containsTarget);
  }
  Unit& PlaceUnitIn(SearchGrids::Cell cell) {
    Unit& unit = game.AddUnit("ve_polcar");
    unit.PlaceAt(grids.RoadPositionFor(cell));
    return unit;
  }
  void Run(const std::string& script) {
    incident->incidentInstance->Exec(engine::Value::Of(scene->incidentScene), ExprParsedOrRaw::Make("test", script));
  }

  UnitGame game;
  SearchGrids& grids = *game.Game().gridsParent->searchGrids;
  engine::Ref<Incident> incident;
  engine::Ref<Scene> scene;
};

TEST_F(GridSearch, CoversTheRoadCellsAroundItsMarker) {
  const engine::Vector3 marker = game.RandomRoad();
  const SearchGrids::Cell own = grids.CellAt(marker);
  EXPECT_THAT(grids.GetCellsForIncident(1, marker, "rep_search"), testing::ElementsAre(own));
  const auto cells = grids.GetCellsForIncident(4, marker, "rep_search");
  EXPECT_GT(cells.size(), 1u);
  for (const SearchGrids::Cell cell : cells) {
    EXPECT_TRUE(cell.x >= own.x - 2 && cell.x <= own.x + 1 && cell.y >= own.y - 2 && cell.y <= own.y + 1);
    EXPECT_EQ(grids.CellAt(grids.RoadPositionFor(cell)), cell);
  }
  EXPECT_TRUE(grids.GetCellsForIncident(3, {-50, 0, 50}, "rep_search").empty());
  const LogRecord log;
  const engine::Vector3 lake = grids.CenterOf({0, 0});
  EXPECT_THAT(grids.GetCellsForIncident(1, lake, "rep_search"), testing::ElementsAre(SearchGrids::Cell{0, 0}));
  EXPECT_THAT(log.lines, testing::Contains(testing::HasSubstr("no road for any search grid")));
}

TEST_F(GridSearch, AnEmptyCellIsClearedAndTheTargetsRevealsTheFind) {
  Begin(30);
  const size_t cells = scene->search->Cells().size();
  ASSERT_GT(cells, 1u);
  Unit& unit = PlaceUnitIn(CellWhere(false).cell);
  game.PlayUntil([&] { return scene->search->Cells().size() < cells; });
  EXPECT_FALSE(scene->HasEnded());

  const SearchGrids::Cell target = CellWhere(true).cell;
  unit.PlaceAt(grids.RoadPositionFor(target));
  game.PlayUntil([&] { return scene->HasEnded(); });
  EXPECT_EQ(scene->incidentScene->solveType, SolveType::SOLVED);
  const Scene* found = incident->FindScene("found");
  ASSERT_TRUE(found);
  EXPECT_EQ(grids.CellAt(found->Position()), target);
  EXPECT_TRUE(grids.searches.empty());
  game.PlayUntil([&] { return unit.solvingScene.Get() == found; });
}

TEST_F(GridSearch, WhoIsStillOnTheRoadGoesToTheFindWithoutAWord) {
  Begin(30'000);
  Unit& late = PlaceUnitIn(scene->search->Cells().back().cell);
  game.Game().unitOrders->MoveUnitsToScene({&late}, *scene, {}, true);
  const engine::Vector3 start = late.Position();
  game.PlayUntil([&] { return late.Position() != start; });
  std::vector<RadioLine> said;
  engine::Subscriber listener;
  game.Game().radio->Said.Add(&listener, [&](const RadioReport& report) { said.push_back(report.message->line); });
  scene->incidentScene->Solve();
  const Scene* found = incident->FindScene("found");
  ASSERT_TRUE(found);
  game.PlayUntil([&] { return late.solvingScene.Get() == found; });
  EXPECT_THAT(said, testing::Not(testing::Contains(RadioLine::ORDER_CANCELLED)));
}

TEST_F(GridSearch, WhoHasAnotherOrderMeanwhileKeepsIt) {
  Begin(30'000);
  const SearchGrids::Cell first = scene->search->Cells().front().cell, last = scene->search->Cells().back().cell;
  Unit &calledAway = PlaceUnitIn(first), &passing = PlaceUnitIn(first), &searching = PlaceUnitIn(first),
       &gathering = PlaceUnitIn(first);
  calledAway.PlaceAt(scene->Position());
  game.Orders().GoToScene({&calledAway}, *scene);
  game.PlayUntil([&] { return !scene->onsite->teamMembers.empty(); });
  engine::Vector3 elsewhere = game.RandomRoad();
  while (Distance(elsewhere, scene->Position()) < 4) elsewhere = game.RandomRoad();
  for (Unit* unit : {&calledAway, &passing}) game.Orders().MoveUnit(*unit, elsewhere, true);
  game.Orders().MoveUnit(searching, grids.RoadPositionFor(last), true);
  gathering.TryEnqueueTask(std::make_shared<GoToTheSceneAndWaitTask>(*scene, gathering, ""));
  game.Frames(2);
  scene->incidentScene->Solve();
  const auto joins = [&](const Unit& unit) {
    const auto* order = unit.GetTaskExecuter().Order<SolveSceneTask>();
    return order && order->scene == incident->FindScene("found");
  };
  EXPECT_FALSE(joins(calledAway) || joins(passing));
  EXPECT_TRUE(joins(searching) && joins(gathering));
}

TEST_F(GridSearch, LeavesWhoIsBackAtWorkFromTheStationAlone) {
  Begin(30'000);
  Unit& unit = PlaceUnitIn(CellWhere(true).cell);
  Scene& own = game.SpawnScene(R"(<scene id="s"><policeWork id="w" properties="workAmount = 90000"/></scene>)");
  unit.squad->AddPassenger({.scene = own.incidentScene, .isSuspect = true});
  unit.TryTransportToPOI(std::make_shared<TransportToPOITask>(unit, PoiType::POLICE_STATION, &own));
  game.PlayUntil([&] { return unit.atOnsite; });
  unit.PlaceAt(grids.RoadPositionFor(CellWhere(true).cell));
  game.PlayFor(10);
  scene->incidentScene->Solve();
  game.PlayFor(60);
  EXPECT_EQ(unit.atOnsite, own.onsite);
}

TEST_F(GridSearch, NobodyIsFoundOnceItIsTurnedOff) {
  Begin(30);
  scene->search->TurnOffSearch();
  scene->search->SetTimeForCells(-1);
  scene->search->Work(1);
  EXPECT_TRUE(scene->search->Cells().empty());
  EXPECT_FALSE(scene->HasEnded());
}

TEST_F(GridSearch, TwoUnitsEachWorkACellWithTheSkillOfBoth) {
  Begin(100'000);
  float skill = 0;
  for (int i = 0; i < 2; ++i)
    for (const auto& member : PlaceUnitIn(CellWhere(true).cell).squad->members) skill += member->GetSearchSkill();
  game.Frames(2);
  const float work = CellWhere(true).remainedSearchWork, time = scene->timeToReact;
  scene->search->Work(10);
  EXPECT_NEAR(work - CellWhere(true).remainedSearchWork, 2 * skill * 10, 0.1);
  EXPECT_NEAR(scene->timeToReact - time, 20, 0.01);
  EXPECT_EQ(CellWhere(false).remainedSearchWork, 100'000);
}

TEST_F(GridSearch, ASquadAtTheSceneSeesItThroughAlone) {
  Begin(20);
  const auto instance = incident->incidentInstance;
  game.Orders().MoveUnitsToScene({&PlaceUnitIn(grids.CellAt(scene->Position()))}, *scene, {}, true);
  game.PlayUntil([&] { return !incident; });
  for (const auto& data : instance->scenes) EXPECT_EQ(data->solveType, SolveType::SOLVED) << data->id;
}

TEST_F(GridSearch, ScriptsChangeAndEndIt) {
  Begin(30);
  Run("ChangeSearchWorkAmount(area, 12)");
  for (const GridResolver& resolver : scene->search->Cells()) EXPECT_EQ(resolver.remainedSearchWork, 42);
  Run("ResolveRemainingSearches()");
  EXPECT_TRUE(scene->HasEnded() && incident->FindScene("found"));

  Begin(30);
  Run("SolveSceneSearchNotActivateSearchSceneId(area)");
  EXPECT_TRUE(scene->HasEnded() && !incident->FindScene("found"));
}

TEST_F(GridSearch, GivenUpItRevealsNothing) {
  Begin(30);
  scene->incidentScene->Ignore();
  EXPECT_TRUE(grids.searches.empty());
  EXPECT_FALSE(incident->FindScene("found"));
  game.PlayUntil([&] { return !incident; });
  EXPECT_TRUE(game.IsOnDuty());
}

TEST(SearchByCamera, WorksTheCellsThatItSees) {
  UnitGame game;
  const auto& camera = FacilityLabelTemplate::Of(FacilitiesObjectType::CCTV);
  engine::Vector3 place = game.RandomRoad();
  while (!FacilitiesManager::CanStand(camera, place)) place = game.RandomRoad();  // not on a bridge
  game.Level().money = 1'000'000;
  FacilitiesManager& facilities = *FacilitiesManager::instance;
  ASSERT_TRUE(facilities.Buy(camera) && facilities.PlaceAt(place));
  game.StartQuietDuty();
  Search& search = *game.Game().incidentSpawner->SpawnIncidentAt("rep_absconder", place)->scenes.at(0)->search;
  const float work = search.Cells().front().remainedSearchWork;
  search.Work(10);
  const auto own =
      std::ranges::find(search.Cells(), game.Game().gridsParent->searchGrids->CellAt(place), &GridResolver::cell);
  ASSERT_NE(own, search.Cells().end());
  EXPECT_NEAR(own->remainedSearchWork, work - 3, 0.01);
  EXPECT_GT(std::ranges::count(search.Cells(), work, &GridResolver::remainedSearchWork), 0);
}

}  // namespace
}  // namespace corvantis
