/*
 * Sets cells of the city's fire grid alight and plays simulated time until the flames, the units
 * or the scenes have reached a given state. Each fire has a Scene to which units are sent like to
 * other incidents, and the grid keeps what burns, the fuel and the extinguishing done. A duty has
 * to be running before a fire can be lit, so Start comes before Light. Many tests set
 * fireSpreadingStopped, which keeps the flames in the lit cell so that only the behaviour under
 * test changes.
 */
#include "simulation/fire/cityfire.h"
#include "devtools/autoplay/dutyplayer.h"
#include "devtools/autoplay/dutywatch.h"

#include <gmock/gmock.h>

#include "config/simulationconfig.h"
#include "incidents/live/incidentscene.h"
#include "level/leveldatahelper.h"
#include "level/progressdata.h"
#include "level/weatherforecast.h"
#include "map/iobjectonmap.h"
#include "map/paths/seeker.h"
#include "onsite/onsitescene.h"
#include "support/unitgame.h"
#include "ui/ingame/units/unitstatuslook.h"
#include "units/orders/escapefrombigfiretask.h"
#include "units/orders/gotopoitask.h"
#include "units/orders/solvescenetask.h"
#include "units/radio/radio.h"

namespace corvantis {
namespace {

class CityFireTest : public testing::Test, public UnitGame {
 protected:
  // Takes chance out of the duty: burning cells bring no further incidents, and the weather is the
  // default one.
  void Start() {
    Config::instance().devConfig.bigFire->spawnChance = 0;
    StartQuietDuty();
    *Game().weather = WeatherForecast::DEFAULT_CONDITIONS;
  }
  // The scene of a new fire is added at the end of sceneList, so the last entry is the one just
  // made. This holds only if AddFire accepted the cell, for instance not outside a duty.
  Scene& Light(engine::Vector2Int cell) {
    EXPECT_TRUE(fire.AddFire(cell));
    return *Game().sceneList.back();
  }
  void PlayUntilOut() {
    PlayUntil([&] { return grid.BurningTiles().empty(); });
  }
  static void Send(Unit& unit, Scene& scene) {
    // The order goes to the whole selection, so units left over from an earlier call would be sent
    // along.
    Selection().DeselectAllUnits();
    Selection().SelectUnit(unit);
    Orders().SendSelectedUnits(scene, false);
  }

  // These three are initialized in this order, and each needs the one before: the grid comes from
  // the fire and the cell from the grid. The game in the base class already exists by then.
  CityFire& fire = *CityFire::Current();
  BigFireGrid& grid = fire.Grid();
  const engine::Vector2Int woods = grid.MostFlammableCell();
};

TEST_F(CityFireTest, LeftAloneItSpreadsAndDiesWithinADuty) {
  Start();
  // Keeps the data of the scene, which is still read after the fire has ended.
  const auto data = Light(woods).incidentScene;
  size_t most = 0;
  // The condition is also the measurement: at each check it records the largest number of burning
  // cells so far, and only the part after the comma ends the wait.
  PlayUntil([&] { return most = std::max(most, grid.BurningTiles().size()), grid.BurningTiles().empty(); });
  EXPECT_GT(most, 1u);
  EXPECT_LT(TimeController::TimeSinceDutyStart(), TimeController::DutyTime());
  EXPECT_EQ(data->solveType, SolveType::TIMEOUT);
  EXPECT_LT(Stats().opinion, 0);
  EXPECT_GT(data->burnedMeters, 0);
  PlayUntil([] { return Game().incidentList.empty(); });
}

TEST_F(CityFireTest, AFewEnginesSentEarlyPutItOut) {
  const std::vector<Unit*> engines{&AddUnit("ve_firetruck"), &AddUnit("ve_firetruck"), &AddUnit("ve_firetruck")};
  Unit& car = AddUnit("ve_polcar");
  Start();
  Scene& scene = Light(woods);
  for (Unit* unit : engines) Send(*unit, scene);
  Send(car, scene);
  // A police car cannot fight the flames, so the order leaves it without a task.
  EXPECT_FALSE(car.CurrentTask());
  PlayUntilOut();
  EXPECT_GT(Stats().extingushedCells, 0);
  // Fuel is left in the cell, so the engines put the fire out before it burnt itself out.
  EXPECT_GT(grid[woods].fuel, 1);
  for (const Unit* unit : engines) PlayUntilIdle(*unit);
  EXPECT_EQ(grid[woods].extinguish, 0);
  EXPECT_GT(Stats().opinion, 0);
}

TEST_F(CityFireTest, WhoeverComesToItsStageOnlyTheEndOfTheFlamesSolvesIt) {
  Unit& car = AddUnit("ve_polcar");
  Start();
  grid.fireSpreadingStopped = true;
  Scene& scene = Light(woods);
  // Puts the car on the scene directly, without the drive. Its presence must not end a scene that
  // only dead flames can end.
  scene.onsite->SquadEnter(car.squad, car);
  PlayFor(20);
  EXPECT_FALSE(scene.HasEnded());
}

TEST_F(CityFireTest, UnitsFleeFromTheFlamesAndAnEngineTurnsToFightThem) {
  Unit &car = AddUnit("ve_polcar"), &engine = AddUnit("ve_firetruck");
  Start();
  // Both stand in the cell before it is lit, so the fire breaks out around them.
  for (Unit* unit : {&car, &engine}) unit->PlaceAt(*grid.RoadIn(woods));
  Light(woods);
  PlayUntil([&] { return car.GetTaskExecuter().Current<EscapeFromBigFireTask>(); });
  PlayFor(1);
  EXPECT_EQ(car.Status(), UnitStatusType::GOING);
  PlayUntilIdle(car);
  EXPECT_NE(grid.CellAt(car.Position()), woods);
  // The engine was given no order; it has to start fighting the flames by itself.
  PlayUntilOut();
  EXPECT_GT(Stats().extingushedCells, 0);
}

TEST_F(CityFireTest, ASceneExpectsWhoFleesOnTheWayUntilAnotherOrderComes) {
  Unit& car = AddUnit("ve_polcar");
  Start();
  grid.fireSpreadingStopped = true;
  Scene& scene = SpawnScene(R"(<scene id="s"><policeWork id="w" properties="workAmount = 90"/></scene>)");
  const auto report = [&] { return scene.incidentScene->GenerateAAR(); };
  const auto meetFire = [&] {
    Frames(5);
    // Lights the cell the car is in at that moment, which forces it to flee in the middle of its
    // drive.
    Light(grid.CellAt(car.Position()));
    PlayUntil([&] { return car.GetTaskExecuter().Current<EscapeFromBigFireTask>(); });
  };
  car.PlaceAt(*grid.RoadIn(woods));
  Send(car, scene);
  meetFire();
  // Fleeing is no change of mind: the scene goes on expecting the car, which takes up its task
  // again without a new order.
  EXPECT_EQ(scene.unitsOnWay.size(), 1u);
  PlayUntil([&] { return car.GetTaskExecuter().Current<SolveSceneTask>(); });
  EXPECT_EQ(scene.unitsOnWay.size(), 1u);
  EXPECT_THAT(report(), testing::Not(testing::HasSubstr("turned back")));

  meetFire();
  // A new order during the flight does end the drive, so the car is taken off the list and the
  // report says it turned back.
  Orders().MoveUnit(car, RandomRoad(), true);
  EXPECT_TRUE(scene.unitsOnWay.empty());
  EXPECT_THAT(report(), testing::HasSubstr("turned back"));
}

TEST_F(CityFireTest, WhomTheFlamesCutOffFromHisSceneWaitsForAWay) {
  Unit& car = AddUnit("ve_polcar");
  Start();
  grid.fireSpreadingStopped = true;
  Light(woods);
  auto& seeker = *car.Object().Get<Seeker>();
  // With no kind of street allowed there is no path at all, which stands for streets cut off by
  // fire. The old tags are kept so that they can be restored.
  const uint32_t streets = std::exchange(seeker.traversableTags, 0);
  Send(car, SpawnScene(R"(<scene id="s"><policeWork id="p" properties="workAmount = 50"/></scene>)"));
  PlayFor(10);
  EXPECT_FALSE(car.GetTaskExecuter().move);
  seeker.traversableTags = streets;
  // Also stops if the car gives up its task, so a failure shows in the next check instead of in an
  // endless wait.
  PlayUntil([&] { return car.atOnsite || !car.CurrentTask(); });
  EXPECT_TRUE(car.atOnsite);
}

TEST_F(CityFireTest, AnEmptyEngineFetchesWaterAndComesBack) {
  Unit& engine = AddUnit("ve_firetruck");
  Start();
  // Takes out the full capacity, so the engine arrives with an empty tank and has to leave for
  // water first.
  engine.squad->SubstractWater(engine.squad->WaterCapacity());
  grid.fireSpreadingStopped = true;
  std::vector<std::string> said;
  engine::Subscriber listener;
  Game().radio->Said.Add(&listener, [&](const RadioReport& report) { said.emplace_back(report.message->id); });
  Send(engine, Light(woods));
  PlayUntil([&] { return UnitStatusLook::Of(engine).textKey == "text.unitStatus.fetchesWater"; });
  PlayUntil([&] { return engine.squad->IsTankFull(); });
  EXPECT_THAT(said, testing::Contains("fetch_water"));
  // The fire cannot spread, so the single cell can only be put out after the engine has come back.
  PlayUntil([&] { return Stats().extingushedCells == 1; });
}

TEST_F(CityFireTest, AnAbandonedFireGetsOutOnlyOnceUnlockedAndBurnsWhatItReaches) {
  Start();
  const auto spawnInWoods = [&]() -> Scene& {
    Scene& scene = SpawnScene(R"(<scene id="s"><fireWork id="f" properties="workAmount = 2100"/></scene>)");
    // The fire breaks out where the ignored scene stands, so the scene is moved into the flammable
    // cell.
    scene.Object().SetPosition(grid.CenterOf(woods));
    return scene;
  };
  // While area fires are locked, an ignored fire scene goes away without lighting anything.
  LevelDataHelper::GetProgressData().areaFireUnlocked = false;
  spawnInWoods().incidentScene->Ignore();
  EXPECT_TRUE(grid.BurningTiles().empty());
  LevelDataHelper::GetProgressData().areaFireUnlocked = true;
  // A second scene in the same cell, which nobody ignores: it ends as BURNED because the fire
  // reaches it.
  const auto neighbour = spawnInWoods().incidentScene;
  spawnInWoods().incidentScene->Ignore();
  EXPECT_TRUE(grid[woods].isBurning);
  PlayFor(5);
  EXPECT_EQ(neighbour->solveType, SolveType::BURNED);
}

TEST_F(CityFireTest, ScenesMergeWhereFiresMeetAndSplitWhereOneStretches) {
  Start();
  grid.fireSpreadingStopped = true;
  Scene& first = Light(woods);
  const auto second = Light(woods + BigFireGrid::SIDES[0]).incidentScene;
  PlayFor(5);
  EXPECT_EQ(second->solveType, SolveType::MERGED);
  // The scene that was there first takes over the cell of the other and now counts two.
  EXPECT_EQ(first.burnedGridsCount, 2);
  const engine::Vector2Int beside = woods + BigFireGrid::SIDES[0];
  const auto nearest = [&](std::vector<engine::Vector2Int> banned) {
    return fire.Scenes().GetNearestBurningCellFromScene(first, grid.CenterOf(woods), banned);
  };
  EXPECT_EQ(nearest({}), grid.CenterOf(woods));
  EXPECT_EQ(nearest({woods}), grid.CenterOf(beside));
  // With both burning cells banned there is nothing left to choose, and the scene's own position
  // is returned.
  EXPECT_EQ(nearest({woods, beside}), first.Position());
  EXPECT_EQ(fire.Scenes().GetNearestBurningCell(grid.CenterOf(beside), std::vector{woods, beside}),
            grid.CenterOf(beside));
  // Twenty cells away, on the side that stays inside the grid: x = 30 gives 10, x = 5 gives 25.
  // The new cell belongs to the same incident but is too far off for the same scene.
  grid.Ignite({woods.x + (woods.x > 20 ? -20 : 20), woods.y}, 1);
  PlayFor(5);
  EXPECT_EQ(first.incident->scenes.size(), 2u);
  Wait(5);  // the mark goes slowly
  // A merged scene is neither a solved incident nor a second one in the statistics.
  EXPECT_EQ(Stats().NumberOfIncidentsResolved(), 0);
  EXPECT_EQ(Stats().GetTypeOccurrences(first.incidentInstance->type->id), 1);
}

TEST_F(CityFireTest, BringsOneIncidentToACellAtMost) {
  Start();
  // Has to follow Start, which sets the chance to 0.
  Config::instance().devConfig.bigFire->spawnChance = 1;
  grid.BuildingThreatened(woods);
  grid.StreetScorched(woods);
  // Two causes hit the same cell, each certain to spawn something. The mark somethingSpawned lets
  // only the first through until the grid is reset.
  EXPECT_EQ(Game().incidentList.size(), 1u);
  EXPECT_EQ(fire.lastEvacuationIncident.Get(), Game().incidentList[0]);
  EXPECT_TRUE(grid[woods].somethingSpawned);
  grid.ResetGrid();
  EXPECT_FALSE(grid[woods].somethingSpawned);
}

TEST_F(CityFireTest, AnEngineAtAShoreRefillsThere) {
  Unit& engine = AddUnit("ve_firetruck");
  Start();
  const engine::Vector3 shore = *grid.FindWater(engine.Position(), 100);
  engine.PlaceAt(shore);
  engine.squad->SubstractWater(10);
  engine.TryEnqueueTask(std::make_shared<RefillWaterTask>(engine));
  PlayUntil([&] { return UnitStatusLook::Of(engine).textKey == "text.unitStatus.fillsTank"; });
  PlayUntilIdle(engine);
  EXPECT_TRUE(engine.squad->IsTankFull());
  // Water is within reach, so the tank is filled without driving anywhere.
  EXPECT_EQ(engine.Position(), shore);
}

TEST_F(CityFireTest, AnEngineAtItsStationRefillsThereWhereverItWasOrderedTo) {
  Unit& engine = AddUnit("ve_firetruck");
  Start();
  const engine::Vector3 home = engine.Position();
  engine.PlaceAt(Game().cityArea->GetPoisOfType(PoiType::FIRE_STATION).front()->GetPoint());
  // The task is made while the engine stands at the fire station's point and queued only after it
  // is back home. The place to refill must therefore be chosen when the task runs, not when it is
  // made.
  const auto refill = std::make_shared<RefillWaterTask>(engine);
  ASSERT_NE(engine.Position(), home);
  engine.PlaceAt(home);
  engine.squad->SubstractWater(10);
  engine.TryEnqueueTask(refill);
  PlayUntilIdle(engine);
  EXPECT_TRUE(engine.squad->IsTankFull());
  EXPECT_LT(Distance(engine.Position(), home), 0.01f);
}

TEST(CityFireContent, FiresInTheWoodsThatNobodyFightsGetOut) {
  DutyGame game("neubrandenburg");
  game.StartQuietDuty();
  *game.Game().weather = WeatherForecast::DEFAULT_CONDITIONS;
  LevelDataHelper::GetProgressData().areaFireUnlocked = true;
  // Whether a single wood fire grows is not certain, so twenty are spawned and one that turns into
  // a big fire is enough.
  for (int i = 0; i < 20; ++i) game.Spawn("rep_woodfire");
  game.PlayFor(560);
  EXPECT_TRUE(std::ranges::any_of(game.Game().incidentList, &Incident::IsBigFire));
}

TEST(CityFireAutoplay, FightsAFireThatHasGrownAndEndsTheDuty) {
  DutyGame game("neubrandenburg");
  game.StartQuietDuty();
  *game.Game().weather = WeatherForecast::DEFAULT_CONDITIONS;
  CityFire& fire = *CityFire::Current();
  fire.AddFire(fire.Grid().MostFlammableCell());
  // Gives the fire time to grow before the automatic player sends its first squads.
  game.PlayFor(400);
  DutyPlayer player(game.Game());
  DutyWatch watch(game.Game());
  game.PlayUntil([&] {
    // The condition is checked once more when the duty is over, and by then there are no squads to
    // send.
    if (game.IsOnDuty()) player.SendSquads(), watch.Check();
    return !game.IsOnDuty();
  });
  // The duty has ended, so its figures are read from the last entry of the level's statistics.
  EXPECT_GT(game.Level().dutiesStatistics.back()->extingushedCells, 0);
}

TEST_F(CityFireTest, NoFireBurnsOutsideADuty) {
  EXPECT_FALSE(fire.AddFire(woods));
  EXPECT_TRUE(grid.BurningTiles().empty());
  Start();
  Light(woods);
  // A forced end solves all scenes, and the flames on the grid must go out with them.
  Game().ForceFinishDuty(ForceFinishType::SOLVE_ALL);
  EXPECT_TRUE(grid.BurningTiles().empty());
}

}  // namespace
}  // namespace corvantis
