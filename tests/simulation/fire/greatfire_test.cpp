// How a great fire is fought: what engines do when flames stand between them and their orders.
#include <gmock/gmock.h>

#include <set>

#include "devtools/autoplay/dutywatch.h"
#include "incidents/live/incidentscene.h"
#include "map/paths/path.h"
#include "map/paths/pathfindingutils.h"
#include "map/roads/roadgraph.h"
#include "onsite/onsitescene.h"
#include "support/firegame.h"
#include "units/command/baseorders.h"
#include "units/movement/movetask.h"
#include "units/orders/escapefrombigfiretask.h"
#include "units/orders/firereactions.h"
#include "units/orders/solvescenetask.h"
#include "units/radio/radio.h"
#include "units/tasks/itaskwithdestination.h"

namespace corvantis {
namespace {

// Plays a great fire in the simulated game and checks what units sent to it, or caught by it, do.
// A test adds its units, lights the fire, gives orders as a player would, lets the game run until
// a condition holds, and then compares positions, tasks, water or radio messages. The grid says
// which cells burn, while the fire's scenes are what units are sent to. The helpers here and in
// the derived fixtures light fires, close roads and record messages. They change the one shared
// game, so their order within a test matters: a fire must burn before its nearest scene can be
// looked up.
class GreatFire : public testing::Test, public FireGame {
 protected:
  using FireGame::FireGame;
  // Of a wood, and it doesn't spread.
  engine::Vector2Int BurnOneCell() {
    StartQuietDuty();
    // Stopped before the fire is lit, so that no neighbour can catch fire and the returned cell
    // stays the one that burns.
    grid.fireSpreadingStopped = true;
    const engine::Vector2Int woods = grid.MostFlammableCell();
    EXPECT_TRUE(fire.AddFire(woods));
    return woods;
  }
  // The burning cell with the most flames around it.
  engine::Vector3 Heart() const {
    // Counts the burning neighbours of a cell. Of several cells with the same count, max returns
    // the first.
    const auto around = [this](engine::Vector2Int cell) {
      return std::ranges::count_if(BigFireGrid::SIDES, [&](auto side) { return grid[cell + side].isBurning; });
    };
    // Something must burn here, as max has no result for an empty range.
    return grid.CenterOf(std::ranges::max(grid.BurningTiles(), {}, around));
  }
  // Returns once the unit is at work. It stays selected afterwards, and several tests rely on that
  // when they give the next order without selecting it again.
  void Fight(Unit& unit) {
    Selection().DeselectAllUnits();
    Selection().SelectUnit(unit);
    Orders().SendSelectedUnits(*fire.Scenes().Nearest(unit.Position()), false);
    PlayUntil([&] { return unit.Status() == UnitStatusType::SOLVING_INCIDENT; });
  }
  // From now on.
  void ListenTo(const Unit& unit) {
    // The lambda keeps a reference to the unit and compares addresses, so messages from other
    // units are dropped. Whatever was said before this call is missing from the list, and tests
    // choose the moment of the call accordingly.
    Game().radio->Said.Add(&listener_, [this, &unit](const RadioReport& report) {
      if (report.unit == &unit) said.emplace_back(report.message->id);
    });
  }
  // Leaves open what lies within one cell of the unit, so that it still stands on a usable road
  // but can't get away. The result holds just the nodes that were open before, so that a caller
  // who reopens them doesn't open others by mistake.
  std::vector<CityPointNode*> CloseRoadsAround(const Unit& unit) {
    std::vector<CityPointNode*> closed;
    for (CityPointNode& node : PathFinder::Current().graphs.front()->Nodes())
      if (node.walkable && Distance(node.position, unit.Position()) > grid.CellSize())
        node.walkable = false, closed.push_back(&node);
    return closed;
  }
  // The reverse of CloseRoadsAround: here the nodes near the place are closed, within four cells
  // of its centre, and the rest of the town stays open.
  void CloseRoadsAt(engine::Vector2Int cell) {
    for (CityPointNode& node : PathFinder::Current().graphs.front()->Nodes())
      if (Distance(node.position, grid.CenterOf(cell)) < 4 * grid.CellSize()) node.walkable = false;
  }
  // Looks at the whole grid, so a second fire elsewhere counts too.
  bool IsOut() const { return grid.BurningTiles().empty(); }

  std::vector<std::string> said;

 private:
  engine::Subscriber listener_;
};

TEST_F(GreatFire, EnginesSentIntoTheFlamesFightThemUntilTheyAreOut) {
  std::vector<Unit*> engines;
  for (int i = 0; i < 3; ++i) engines.push_back(&AddUnit("ve_firetruck"));
  Burn();
  for (Unit* unit : engines) Fight(*unit);
  // Fixed now, while the fire burns. The place with the most flames may be another one later, but
  // the engines are measured against the one they were sent to.
  const engine::Vector3 street = Heart();
  const int before = Stats().extingushedCells;
  // The last engine is still selected from Fight, so the others are added to it.
  for (Unit* unit : engines) Selection().SelectUnitWithoutDeselect(*unit);
  Orders().SelectedUnitsMove(street);
  // A set, since the condition below runs again and again: an engine counts once however long it
  // stays near, and they needn't all be there at the same moment.
  std::set<const Unit*> gotThere;
  bool anyIdles = false;
  PlayUntil([&] {
    for (const Unit* unit : engines) {
      if (!unit->squad->isInBase && Distance(unit->Position(), street) < 3 * grid.CellSize()) gotThere.insert(unit);
      // Gathered over the whole run, so a single check that finds an engine without a task is
      // enough to fail the test.
      anyIdles |= !unit->CurrentTask();
    }
    return IsOut();
  });
  EXPECT_FALSE(anyIdles);
  // The engines were already at work when the count was taken, so at least six more cells have to
  // be put out after the order.
  EXPECT_GT(Stats().extingushedCells, before + 5);
  EXPECT_EQ(gotThere.size(), engines.size());
}

TEST_F(GreatFire, WhoFightsItFirstIsStillMissingAtTheNextScene) {
  Unit& engine = AddUnit("ve_firetruck");
  Burn();
  Fight(engine);
  Scene& next = SpawnScene("<scene id='s'><fireWork properties='workAmount = 90'/></scene>");
  Orders().EnqueueScene({&engine}, next);
  EXPECT_TRUE(next.onsite->radio.IsMissing(RadioLine::FIREMEN_NEED_BACKUP));
}

TEST_F(GreatFire, WhoBacksOffStandsSafeAtOnceAndFightsOnWithoutAWord) {
  Unit& engine = AddUnit("ve_firetruck");
  Burn();
  Fight(engine);
  ListenTo(engine);
  const engine::Vector3 post = engine.Position();
  // A spreading fire in its own cell drives the engine off. With START_FIRE, as in the next test,
  // it stays and puts the flames out.
  grid.Ignite(grid.CellAt(post), BigFireGrid::SpreadingFire());
  PlayUntil([&] { return engine.GetTaskExecuter().Current<EscapeFromBigFireTask>(); });
  // Timed from the moment the escape has begun, so the limit covers backing off and getting to
  // work again, not the wait before it.
  const float begin = TimeController::TimeSinceDutyStart();
  PlayUntil([&] { return engine.Status() == UnitStatusType::SOLVING_INCIDENT; });
  EXPECT_LT(Distance(engine.Position(), post), 3 * grid.CellSize());
  EXPECT_LT(TimeController::TimeSinceDutyStart() - begin, 120);
  PlayUntil([&] { return IsOut(); });
  // Each also holds for an empty list, so an engine that says nothing passes. Anything but these
  // two messages fails.
  EXPECT_THAT(said, testing::Each(testing::AnyOf("need_water", "spotted")));
}

TEST_F(GreatFire, WhoseOwnPlaceCatchesFirePutsThatOutAtOnceAndStays) {
  Unit& engine = AddUnit("ve_firetruck");
  Burn();
  Fight(engine);
  const engine::Vector3 post = engine.Position();
  grid.Ignite(grid.CellAt(post), CityFire::START_FIRE);
  PlayUntil([&] { return !grid.At(post).isBurning; });
  EXPECT_EQ(engine.Position(), post);
}

TEST_F(GreatFire, AClickOnFlamesSendsEnginesToThemAndOthersToTheSceneThere) {
  Unit& engine = AddUnit("ve_firetruck");
  Unit& ambulance = AddUnit("ve_medtrans");
  Burn();
  Scene& car = SpawnScene(R"(<scene id="s"><fireWork id="f"/><injured id="i"/></scene>)");
  const engine::Vector2Int beside = grid.FireGridCellsInRange(grid.CellAt(car.Position()), 1).front();
  grid.Ignite(beside, CityFire::START_FIRE);
  // The click falls between the two, but nearer to the car: with the centres 1 apart it is 0.7
  // from the flames and 0.3 from the centre of the car's cell. The engine must still take it for
  // the flames.
  const engine::Vector3 glow = Lerp(grid.CenterOf(beside), grid.CenterOf(grid.CellAt(car.Position())), 0.7f);
  // Both orders of selection, as the outcome mustn't depend on who was selected first.
  for (const auto& [first, second] : {std::pair(&engine, &ambulance), std::pair(&ambulance, &engine)}) {
    Selection().SelectUnit(*first);
    Selection().SelectUnitWithoutDeselect(*second);
    Orders().SelectedUnitsMove(glow);
    PlayFor(1);
    EXPECT_TRUE(FireReactions::IsBusyWithFire(engine));
    EXPECT_TRUE(ambulance.GetTaskExecuter().Current<SolveSceneTask>());
  }
}

TEST_F(GreatFire, WhoIsSentToFlamesThatItFightsAnswersOnceAndStaysWhenTheyAreOut) {
  Unit& engine = AddUnit("ve_firetruck");
  Burn();
  Fight(engine);
  // The engine has to be right beside flames and at work for a while, so that the order below
  // tells it to do what it is doing already. Listening starts after that, to leave out what it
  // said on the way.
  PlayUntil([&] { return grid.GetMaxAdjacentFire(grid.CellAt(engine.Position())) > 0; });
  PlayFor(10);
  ListenTo(engine);
  Orders().SelectedUnitsMove(Heart());
  PlayFor(1);
  EXPECT_THAT(said, testing::ElementsAre("goToIncident"));
  PlayUntil([&] { return IsOut(); });
  // Taken when the last flames are out. The engine then has to become idle within a cell of here,
  // so it may neither drive on to the clicked place nor go home.
  const engine::Vector3 post = engine.Position();
  PlayUntilIdle(engine);
  EXPECT_LT(Distance(engine.Position(), post), grid.CellSize());
  // The answer to the order was checked above. Without it, the rest can be held against the
  // messages that are allowed during the work.
  said.erase(said.begin());
  EXPECT_THAT(said, testing::Each(testing::AnyOf("need_water", "spotted")));
}

TEST_F(GreatFire, WhenItSplitsAnEngineStaysWithTheFlamesThatItFought) {
  Unit& engine = AddUnit("ve_firetruck");
  Burn();
  Fight(engine);
  const engine::Vector3 post = engine.Position();
  // Kept to be compared by address with the scene that is nearest later. It isn't used for
  // anything else once the fire has split.
  const Scene* scene = fire.Scenes().Nearest(post);
  // Lights roads with fuel all around but spares the engine's own surroundings, so that the fire
  // grows and splits while the engine can stay at its post.
  for (const engine::Vector2Int cell : grid.FireGridCellsInRange(grid.CellAt(post), 20))
    if (Distance(grid.CenterOf(cell), post) > 3.5f && grid[cell].hasRoad && grid[cell].fuel > 1)
      grid.Ignite(cell, 1000);
  PlayUntil([&] { return fire.Scenes().Nearest(post) != scene; });
  // An empty tank sends the engine away for water, and the test is about where it comes back to.
  // Waiting for a full tank must come first: right after this line the tank isn't full either, so
  // the second wait would end before the engine had left.
  engine.squad->SubstractWater(engine.squad->WaterAmount());
  PlayUntil([&] { return engine.squad->IsTankFull(); });
  PlayUntil([&] { return !engine.squad->IsTankFull(); });
  EXPECT_LT(Distance(engine.Position(), post), BigFireScenes::SPLIT_DISTANCE);
}

// Two fires six cells apart, which don't spread.
class TwoFires : public GreatFire {
 protected:
  // Members are initialised before this body runs, so the cells are chosen and the engine is added
  // before the duty starts.
  TwoFires() { StartQuietDuty(); }
  // All get their orders before the first wait, so they drive at the same time. The cell must have
  // a road, since the result of RoadIn is dereferenced.
  void DriveTo(engine::Vector2Int cell, std::initializer_list<Unit*> engines) {
    for (Unit* unit : engines) unit->MoveToPosition(*grid.RoadIn(cell), true);
    for (const Unit* unit : engines) PlayUntilIdle(*unit);
  }
  void BurnBoth(double eastern) {
    grid.fireSpreadingStopped = true;
    // ASSERT_TRUE returns from this helper, not from the test that called it, and it needs a
    // function that returns void.
    ASSERT_TRUE(fire.AddFire(east, eastern));
    grid.Ignite(west, CityFire::START_FIRE);
  }
  // Judged by status and distance, not by where the water lands. As the two fires are six cells
  // apart, a unit can't be less than three from both, so this holds for one of them at most.
  bool Sprays(const Unit& unit, engine::Vector2Int cell) const {
    return unit.Status() == UnitStatusType::SOLVING_INCIDENT &&
           Distance(unit.Position(), grid.CenterOf(cell)) < 3 * grid.CellSize();
  }

  // The order of these members matters: both fires are derived from woods, which therefore has to
  // be initialised first.
  const engine::Vector2Int woods = grid.MostFlammableCell();
  const engine::Vector2Int east = woods + engine::Vector2Int{3, 0}, west = woods - engine::Vector2Int{3, 0};
  Unit& engine = AddUnit("ve_firetruck");
};

TEST_F(TwoFires, EnginesDivideThemAndThenHelpEachOther) {
  Unit& other = AddUnit("ve_firetruck");
  // From the middle both fires are equally far, three cells each way, so distance favours neither.
  DriveTo(woods, {&engine, &other});
  BurnBoth(CityFire::START_FIRE);
  Selection().SelectUnit(engine);
  Selection().SelectUnitWithoutDeselect(other);
  Orders().SendSelectedUnits(*fire.Scenes().Nearest(grid.CenterOf(east)), false);
  const auto isAtWork = [&](engine::Vector2Int cell) { return Sprays(engine, cell) || Sprays(other, cell); };
  PlayUntil([&] { return isAtWork(east) || isAtWork(west); });
  // The fire that nobody has reached yet. It is made much stronger so that it still burns when the
  // engine at the other one is done and free to help.
  const engine::Vector2Int rest = isAtWork(east) ? west : east;
  grid.Ignite(rest, 5000);
  PlayUntil([&] { return isAtWork(rest); });
  EXPECT_FALSE(Sprays(engine, rest) && Sprays(other, rest));
  // Waits for both engines at the remaining fire. Going out also ends the wait, and the
  // expectation below then tells that case from success.
  PlayUntil([&] { return IsOut() || (Sprays(engine, rest) && Sprays(other, rest)); });
  EXPECT_FALSE(IsOut());
}

TEST_F(TwoFires, WhoIsSentToCertainFlamesBeginsThereAndNeverGoesBackForThat) {
  // One cell from the eastern fire and five from the western, and the eastern one is given 5000
  // too. Choosing by distance or strength would lead the engine east, so beginning in the west
  // shows that the order counts.
  DriveTo(east - engine::Vector2Int{1, 0}, {&engine});
  BurnBoth(5000);
  Selection().SelectUnit(engine);
  Orders().SelectedUnitsMove(grid.CenterOf(west));
  PlayFor(3);
  PlayUntil([&] { return engine.Status() == UnitStatusType::SOLVING_INCIDENT; });
  EXPECT_TRUE(Sprays(engine, west));
  PlayUntil([&] { return Sprays(engine, east); });
  // The flames it was first sent to burn again, and its own cell too, so it must back off and
  // choose anew. The old order is done by then and mustn't draw it west once more.
  grid.Ignite(west, 5000);
  grid.Ignite(grid.CellAt(engine.Position()), 1000);
  PlayUntil([&] { return engine.GetTaskExecuter().Current<EscapeFromBigFireTask>(); });
  PlayUntil([&] { return engine.Status() == UnitStatusType::SOLVING_INCIDENT; });
  EXPECT_TRUE(Sprays(engine, east));
}

TEST_F(TwoFires, OrdersLeadToTheFlamesThatEachIsForAlsoWhenTheyAreOutMeanwhile) {
  BurnBoth(CityFire::START_FIRE);
  Selection().SelectUnit(engine);
  Orders().SelectedUnitsMove(grid.CenterOf(west));
  Orders().SelectedUnitsQueuedMove(grid.CenterOf(east));
  std::vector<engine::Vector2Int> goals;
  // Both casts are checks as well: a task without the interface throws, and so does one without a
  // destination.
  for (const auto& task : engine.GetTaskExecuter().AllTasks())
    goals.push_back(grid.CellAt(dynamic_cast<const ITaskWithDestination&>(*task).GetDestination().value()));
  EXPECT_THAT(goals, testing::ElementsAre(west, east));
  // Takes from both cells just the strength they were lit with, so nothing is left to fight before
  // the engine arrives. It must still drive to both places, in the order given.
  for (const engine::Vector2Int goal : goals) grid.DecreaseFire(goal, CityFire::START_FIRE);
  for (const engine::Vector2Int goal : goals)
    PlayUntil([&] { return Distance(engine.Position(), grid.CenterOf(goal)) < 2 * grid.CellSize(); });
}

TEST_F(TwoFires, WhoIsSentToCertainFlamesFirstPutsOutWhatBurnsAroundThem) {
  BurnBoth(300);
  // The second cell is two away from the goal and the larger one about 3.2, the root of 1 + 9. The
  // first two cells put out must be the goal and its neighbour, though the larger fire burns far
  // stronger.
  const engine::Vector2Int beside = east + engine::Vector2Int{2, 0}, larger = east + engine::Vector2Int{-1, 3};
  grid.Ignite(beside, 300);
  grid.Ignite(larger, 5000);
  Selection().SelectUnit(engine);
  Orders().SelectedUnitsMove(grid.CenterOf(east));
  PlayUntil([&] { return Stats().extingushedCells == 2; });
  EXPECT_EQ(grid[east].fire, 0);
  EXPECT_EQ(grid[beside].fire, 0);
}

TEST_F(TwoFires, WhoIsSentToCertainFlamesGoesThereAlsoWhereARoadOnlyTouchesThePlaceBesideThem) {
  grid.fireSpreadingStopped = true;
  const engine::Vector2Int goal{37, 18};
  ASSERT_TRUE(fire.AddFire(goal, 5000));
  // Of the four cells that share an edge with the goal, (36, 18) alone isn't lit. The others burn
  // as strongly as the goal, so the engine could easily settle for one of them.
  for (const auto [x, y] : std::vector<engine::Vector2Int>{{1, 0}, {0, 1}, {0, -1}, {-1, 1}, {1, 1}, {-1, 2}})
    grid.Ignite(goal + engine::Vector2Int{x, y}, 5000);
  Selection().SelectUnit(engine);
  Orders().SelectedUnitsMove(grid.CenterOf(goal));
  // The destination is read when the engine has begun to move, so a place chosen while looking for
  // a way would show here.
  PlayUntil([&] { return engine.GetTaskExecuter().move != nullptr; });
  const auto& order = dynamic_cast<const ITaskWithDestination&>(*engine.CurrentTask());
  EXPECT_EQ(grid.CellAt(order.GetDestination().value()), goal);
}

TEST_F(TwoFires, FlamesThatAreQueuedComeNextThoughNearerOnesStillBurn) {
  BurnBoth(5000);
  // Three cells from the western fire, half the way to the eastern one.
  const engine::Vector2Int nearer = west + engine::Vector2Int{0, 3};
  grid.Ignite(nearer, 5000);
  Selection().SelectUnit(engine);
  Orders().SelectedUnitsMove(grid.CenterOf(west));
  Orders().SelectedUnitsQueuedMove(grid.CenterOf(east));
  PlayUntil([&] { return Sprays(engine, east); });
  EXPECT_EQ(grid[west].fire, 0);
  EXPECT_TRUE(grid[nearer].isBurning);
}

TEST_F(TwoFires, FlamesThatAreQueuedWaitForAnEngineThatFirstFetchesWater) {
  BurnBoth(5000);
  // Without water the engine can't begin at once. When the queue is empty the second order has
  // started, and by then exactly one cell must be out: the first order was carried through and not
  // dropped for the trip.
  engine.squad->SubstractWater(engine.squad->WaterAmount());
  Selection().SelectUnit(engine);
  Orders().SendSelectedUnits(*fire.Scenes().Nearest(grid.CenterOf(west)), false);
  Orders().SelectedUnitsQueuedMove(grid.CenterOf(east));
  PlayUntil([&] { return !engine.GetTaskExecuter().HasTasksQueued(); });
  EXPECT_EQ(Stats().extingushedCells, 1);
}

TEST_F(TwoFires, AHelicopterAboveFlamesFliesToThoseThatItIsSentTo) {
  Unit& helicopter = AddUnit("ve_fireheli");
  BurnBoth(5000);
  // Closes the gap, so that seven cells in a row burn. The helicopter starts above one end and
  // must pass over all the flames between without settling for them.
  for (engine::Vector2Int cell = west; cell.x < east.x; ++cell.x) grid.Ignite(cell, 5000);
  helicopter.PlaceAt(grid.CenterOf(east));
  Selection().SelectUnit(helicopter);
  Orders().SelectedUnitsMove(grid.CenterOf(west));
  PlayUntil([&] { return helicopter.Status() == UnitStatusType::SOLVING_INCIDENT; });
  EXPECT_LT(Distance(helicopter.Position(), grid.CenterOf(west)), 2 * grid.CellSize());
}

TEST_F(GreatFire, EnginesAlsoFightItFromAStraightStretchAndLeaveThatByTheRoad) {
  Unit& engine = AddUnit("ve_firetruck");
  const engine::Vector2Int woods = BurnOneCell();
  // With no open node in the cells beside the fire, the engine has to stop between two nodes to
  // reach it with its water.
  for (CityPointNode& node : PathFinder::Current().graphs.front()->Nodes())
    for (const engine::Vector2Int side : BigFireGrid::SIDES)
      if (grid.CellAt(node.position) == woods + side) node.walkable = false;
  Selection().SelectUnit(engine);
  Orders().SendSelectedUnits(*fire.Scenes().Nearest(grid.CenterOf(woods)), false);
  PlayUntil([&] { return IsOut(); });
  const engine::Vector3 behind = engine.GetTaskExecuter().AttachedToNode();
  // The engine isn't standing on a node, yet the place it will leave from is one, as the next line
  // shows: the nearest node to it has that very position.
  EXPECT_NE(behind, engine.Position());
  EXPECT_EQ(behind, PathFinder::Current().Nearest(behind)->position);
}

// On the town's longest road without a bend, where two cells burn. An engine stands at its beginning.
class StraightRoad : public GreatFire {
 protected:
  StraightRoad() : GreatFire("oswego") {
    StartQuietDuty();
    const PathGraph& roads = *PathFinder::Current().graphs.front();
    // Keeps the longest direct link between two street nodes. A negative first bend means that
    // there is none, so the distance between the ends is the length of the road.
    for (int junction = 0; junction < roads.JunctionCount(); ++junction)
      for (const PathGraph::Exit& exit : roads.ExitsOf(junction)) {
        const CityPointNode &from = roads.Nodes()[junction], &to = roads.Nodes()[exit.to];
        const bool isStreet = from.tag == RoadGraph::ROAD && to.tag == RoadGraph::ROAD;
        if (isStreet && exit.bends.first < 0 && Distance(from.position, to.position) > Distance(begin, end))
          begin = from.position, end = to.position;
      }
    engine.MoveToPosition(begin, true);
    PlayUntilIdle(engine);
    grid.fireSpreadingStopped = true;
    // On a road 20 long the fires lie 7 and 17 from the beginning, so whoever comes from there
    // meets the near one first.
    near = grid.CellAt(Lerp(begin, end, 0.35f)), far = grid.CellAt(Lerp(begin, end, 0.85f));
    EXPECT_TRUE(fire.AddFire(near, 500));
    grid.Ignite(far, 500);
  }

  engine::Vector3 begin, end;
  engine::Vector2Int near, far;
  Unit& engine = AddUnit("ve_firetruck");
};

TEST_F(StraightRoad, FromOneFireToTheNextAnEngineDrivesDirectly) {
  Selection().SelectUnit(engine);
  Orders().SendSelectedUnits(*fire.Scenes().Nearest(begin), false);
  PlayUntil([&] { return grid[near].fire <= 0; });
  const float way = Distance(engine.Position(), begin);
  // Checked throughout the drive and not just at its end, so turning round towards the beginning
  // fails even if the engine arrives in the end.
  PlayUntil([&] {
    EXPECT_GE(Distance(engine.Position(), begin), way);
    return IsOut();
  });
}

TEST_F(StraightRoad, WhoseWayLeadsThroughOtherFlamesStopsBeforeThoseAndPutsThemOutFirst) {
  Selection().SelectUnit(engine);
  Orders().SelectedUnitsMove(grid.CenterOf(far));
  // The order names the far fire alone, but the wait ends when the near one is out too. An engine
  // that drove into the near flames would have to escape, which fails at once.
  PlayUntil([&] {
    EXPECT_FALSE(engine.GetTaskExecuter().Current<EscapeFromBigFireTask>());
    return IsOut();
  });
}

TEST_F(GreatFire, WhomFlamesShutInOnItsWayToOthersFightsThem) {
  Unit& engine = AddUnit("ve_firetruck");
  const engine::Vector2Int woods = BurnOneCell();
  Selection().SelectUnit(engine);
  Orders().SelectedUnitsMove(grid.CenterOf(woods));
  PlayFor(10);
  // Closes every node, also those where the engine is, so there is no way on or back and the
  // flames in its own cell are all it can fight.
  for (CityPointNode& node : PathFinder::Current().graphs.front()->Nodes()) node.walkable = false;
  const engine::Vector2Int here = grid.CellAt(engine.Position());
  grid.Ignite(here, 500);
  PlayUntil([&] { return grid[here].fire <= 0; });
}

TEST_F(GreatFire, WhereNoRoadLeadsToItEnginesDriveUpAndSaySoOnce) {
  Unit& engine = AddUnit("ve_firetruck");
  const engine::Vector2Int woods = BurnOneCell();
  CloseRoadsAt(woods);
  ListenTo(engine);
  Selection().SelectUnit(engine);
  Orders().SendSelectedUnits(*fire.Scenes().Nearest(grid.CenterOf(woods)), false);
  PlayUntil([&] { return std::ranges::count(said, "cut_off") > 0; });
  // Roads are closed within four cells of the fire, so less than six means that the engine drove
  // up as far as it could.
  EXPECT_LT(Distance(engine.Position(), grid.CenterOf(woods)), 6 * grid.CellSize());
  // Sends it away for a while and then lets it come back to the same closed roads. It mustn't
  // report them a second time, not even after waiting there.
  engine.DoFirst(engine.GetMoveTask(RoadAwayFrom(engine), false));
  PlayUntil([&] { return !engine.GetTaskExecuter().HasTasksQueued(); });
  PlayUntil([&] { return Distance(engine.Position(), grid.CenterOf(woods)) < 6 * grid.CellSize(); });
  PlayFor(200);
  EXPECT_EQ(std::ranges::count(said, "cut_off"), 1);
}

TEST_F(GreatFire, WhoCantGetToItsPartOfTheFireFightsAnother) {
  Unit& engine = AddUnit("ve_firetruck");
  const engine::Vector2Int woods = BurnOneCell();
  // Well beyond the distance at which a fire splits, so the two become separate scenes, and with a
  // road so that an engine can get there.
  const auto isFar = [&](engine::Vector2Int cell) {
    return grid[cell].hasRoad &&
           Distance(grid.CenterOf(cell), grid.CenterOf(woods)) > 1.2f * BigFireScenes::SPLIT_DISTANCE;
  };
  const std::vector<engine::Vector2Int> around = grid.FireGridCellsInRange(woods, 30);
  const engine::Vector2Int other = *std::ranges::find_if(around, isFar);
  grid.Ignite(woods, 1000);
  grid.Ignite(other, CityFire::START_FIRE);
  // Gives the fire time to split. The assertion below makes sure that it has, as otherwise the
  // order would cover both cells.
  PlayFor(5);
  Scene& scene = *fire.Scenes().Nearest(grid.CenterOf(woods));
  ASSERT_NE(fire.Scenes().Nearest(grid.CenterOf(other)), &scene);
  CloseRoadsAt(woods);
  Selection().SelectUnit(engine);
  Orders().SendSelectedUnits(scene, false);
  PlayUntil([&] { return !grid[other].isBurning; });
  // Shows that the roads really kept the engine out, and that the other fire was fought although
  // the order was for this one.
  EXPECT_TRUE(grid[woods].isBurning);
}

TEST_F(GreatFire, AHelicopterFightsFlamesAtTheEdgeOfTheMap) {
  Unit& helicopter = AddUnit("ve_fireheli");
  StartQuietDuty();
  const engine::Vector2Int edge{0, grid.Height() / 2};
  // Starts nine cells outside the grid, since the fire is in the first column, so its approach
  // lies beyond the map.
  helicopter.PlaceAt(grid.CenterOf(edge) - engine::Vector3{9 * grid.CellSize(), 0, 0});
  ASSERT_TRUE(fire.AddFire(edge, 1000));
  Fight(helicopter);
  PlayUntil([&] { return IsOut(); });
  // Flames that merely burnt down would end the wait too, so something must have been put out.
  EXPECT_GT(Stats().extingushedCells, 0);
}

TEST_F(GreatFire, APlaceBehindAClosedBendIsntLookedAt) {
  const Unit& engine = AddUnit("ve_firetruck");
  ShutIn(engine.Position());
  float farthest = 0;
  // Refuses every place, so the search has to go on through all it can reach, and the farthest one
  // shows where it stopped.
  const auto look = [&](engine::Vector3 place) {
    farthest = std::max(farthest, Distance(place, engine.Position()));
    return false;
  };
  const auto path = engine.GetPathToNearest(look);
  RunUntil([&] { return path->isDone; });
  EXPECT_GT(farthest, 1);
  EXPECT_LT(farthest, 1.3f);
}

TEST_F(GreatFire, APlaceIsOnlyChosenWhereAUnitThatStopsJustBeforeItStandsWellToo) {
  const Unit& engine = AddUnit("ve_firetruck");
  const auto way = engine.GetMovePath(RoadAwayFrom(engine));
  RunUntil([&] { return way->isDone; });
  const engine::Vector3 edge = way->vectorPath.at(way->vectorPath.size() / 2);
  // Compares directions along x: from a start at 0 and an edge at 10, a place at 12 gives 2 * 10
  // and counts, one at 8 gives -2 * 10 and doesn't.
  const auto isBeyond = [=](engine::Vector3 place) { return (place.x - edge.x) * (edge.x - way->start.x) >= 0; };
  const auto found = engine.GetPathToNearest(isBeyond);
  RunUntil([&] { return found->isDone; });
  ASSERT_TRUE(found->reachesTarget);
  // The edge itself satisfies the condition, but a unit counts as arrived a little before its goal
  // and would then stand on the wrong side. So the chosen place must lie clearly past it.
  EXPECT_GT(std::abs(found->vectorPath.back().x - edge.x), engine.GetTaskExecuter().reachDistance / 2);
}

TEST_F(GreatFire, WhoIsSentAlongWithoutWaterAnswersOnce) {
  Unit &engine = AddUnit("ve_firetruck"), &ambulance = AddUnit("ve_medtrans"), &police = AddUnit("ve_polcar");
  Burn();
  for (Unit* unit : {&engine, &ambulance, &police}) Selection().SelectUnitWithoutDeselect(*unit);
  int refusals = 0;
  engine::Subscriber listener;
  Game().radio->Said.Add(&listener, [&](const RadioReport& report) {
    refusals += report.message->line == RadioLine::UNABLE && report.unit != &engine;
  });
  EXPECT_TRUE(Orders().SendSelectedUnits(*fire.Scenes().Nearest(Heart()), false));
  // Two of the three can't fight the fire, but one answer stands for both. The order as a whole
  // succeeds because the engine can go.
  EXPECT_EQ(refusals, 1);
  EXPECT_TRUE(engine.CurrentTask());
  EXPECT_FALSE(ambulance.CurrentTask() || police.CurrentTask());
}

TEST_F(GreatFire, WhoIsSentForWaterComesBackAndThenFollowsWhatWasQueued) {
  Unit& engine = AddUnit("ve_firetruck");
  Burn();
  Fight(engine);
  const engine::Vector3 place = RoadAwayFrom(engine);
  Orders().SelectedUnitsQueuedMove(place);
  engine.squad->SubstractWater(10);
  ListenTo(engine);
  // The order is repeated while the first is being carried out, which must neither cancel the trip
  // nor lose what is queued.
  for (int i = 0; i < 2; ++i) {
    RefillWater(engine);
    PlayFor(3);
  }
  EXPECT_THAT(said, testing::Contains("fetch_water"));
  PlayUntil([&] { return engine.squad->IsTankFull(); });
  // A tank that is no longer full shows that the engine is back and spraying. The fire going out
  // ends the wait as well, which the next line rules out.
  PlayUntil([&] { return IsOut() || (!engine.squad->IsTankFull() && FireReactions::IsBusyWithFire(engine)); });
  EXPECT_FALSE(IsOut());
  PlayUntilIdle(engine);
  EXPECT_TRUE(IsOut());
  EXPECT_TRUE(PathfindingUtils::IsCloseEnough(engine.Position(), place));
}

TEST_F(GreatFire, WhoIsSentForWaterFromAnotherSceneLeavesThatFirst) {
  Unit& engine = AddUnit("ve_firetruck");
  Burn();
  // So much work that it can't be finished before the engine is called away. The engine must leave
  // the scene because of the order, not because it is done.
  Scene& house = SpawnScene(R"(<scene id="s"><techWork id="t" properties="workAmount = 9000"/></scene>)");
  engine.PlaceAt(house.Position());  // or its time might run out first
  Orders().GoToScene({&engine}, house);
  Selection().SelectUnit(engine);
  Orders().SendSelectedUnits(*fire.Scenes().Nearest(Heart()), true);
  // The crew has to be out at the house first, so that there is somebody to collect before the
  // engine may go.
  PlayUntil([&] { return !house.onsite->teamMembers.empty(); });
  engine.squad->SubstractWater(10);
  RefillWater(engine);
  PlayUntil([&] { return engine.squad->IsTankFull(); });
  EXPECT_TRUE(house.onsite->squads.empty());
}

TEST_F(GreatFire, WhomItCutsOffFromWaterAndStationFightsItMeanwhile) {
  Unit& engine = AddUnit("ve_firetruck");
  Burn();
  Fight(engine);
  const struct {
    const char* name;
    void (*give)(Unit&);
  } ORDERS[] = {{"base", GoToBase}, {"water", RefillWater}};
  for (const auto& order : ORDERS) {
    SCOPED_TRACE(order.name);
    // Takes a little water, so that there is a reason to refill.
    engine.squad->SubstractWater(2);
    const auto closed = CloseRoadsAround(engine);
    ListenTo(engine);
    order.give(engine);
    // Read after the order. If it falls from here on, the engine is spraying although it was told
    // to leave.
    const float water = engine.squad->WaterAmount();
    PlayUntil([&] { return engine.squad->WaterAmount() < water; });
    EXPECT_THAT(said, testing::Contains("cut_off"));
    EXPECT_THAT(said, testing::Not(testing::Contains("unable")));
    // Opens what was closed above, except where it burns by now: an open node there would lead the
    // engine through flames.
    for (CityPointNode* node : closed) node->walkable = !grid.At(node->position).isBurning;
    const float opened = TimeController::TimeSinceDutyStart();
    PlayUntil([&] { return !FireReactions::IsBusyWithFire(engine) || FireReactions::FetchesWater(engine); });
    EXPECT_LT(TimeController::TimeSinceDutyStart() - opened, 60);
    PlayUntil([&] { return engine.squad->IsTankFull(); });
    said.clear();
    // The next round needs an engine at work again, which is possible only while something burns.
    if (!IsOut()) Fight(engine);
  }
}

TEST_F(GreatFire, WhoIsStuckKeepsTheOrderThatItHoldsUp) {
  Unit& engine = AddUnit("ve_firetruck");
  Burn();
  Scene& house = SpawnScene(R"(<scene id="s"><techWork id="t"/></scene>)");
  ShutIn(house.Position());
  // It can neither move nor find a way to the house, and still the order must remain its current
  // one.
  engine.MakeImmobile(Hindrance::SNOW);
  Orders().EnqueueScene({&engine}, house);
  PlayFor(10);
  EXPECT_TRUE(engine.GetTaskExecuter().Current<SolveSceneTask>());
}

TEST_F(GreatFire, AnAmbulanceThatItHoldsUpDeliversItsPatientAndThenSetsOutAgain) {
  Unit& ambulance = AddUnit("ve_medtrans");
  Burn();
  grid.fireSpreadingStopped = true;
  const engine::Vector3 place = RoadAwayFrom(ambulance);
  ShutIn(place);
  ambulance.squad->AddPassenger({.scene = SpawnScene(R"(<scene id="s"><injured id="i"/></scene>)").incidentScene});
  ambulance.MoveToPosition(place, true);
  // The place it was sent to is shut in, so it uses the time to deliver its patient. It must then
  // take up the old order again and not stay idle.
  PlayUntil([&] { return ambulance.squad->Passengers().empty(); });
  PlayFor(30);
  EXPECT_TRUE(ambulance.CurrentTask());
  ShutIn(place, false);
  PlayUntilIdle(ambulance);
  EXPECT_TRUE(PathfindingUtils::IsCloseEnough(ambulance.Position(), place));
}

TEST_F(GreatFire, APatrolThatItShutsInSaysNothing) {
  Unit& car = AddUnit("ve_polcar");
  Burn();
  car.SetPatrolling(true);
  PlayUntil([&] { return car.Status() == UnitStatusType::PATROLLING; });
  PlayFor(1);
  CloseRoadsAround(car);
  ListenTo(car);
  PlayFor(60);
  EXPECT_THAT(said, testing::IsEmpty());
}

// Has an order to a place, and does nothing about it.
struct Dawdle final : ITask, ITaskWithDestination {
  explicit Dawdle(engine::Vector3 place) : place(place) {}
  // Gives control back every frame and never ends, so the order stays current while the unit
  // stands still.
  engine::Routine Execute() override {
    while (true) co_await engine::NextFrame();
  }
  std::optional<engine::Vector3> GetDestination() const override { return place; }
  const engine::Vector3 place;
};

TEST_F(GreatFire, TheWatchReportsWhoWaitsThoughAWayIsFree) {
  Unit& car = AddUnit("ve_polcar");
  Burn();
  grid.fireSpreadingStopped = true;
  const engine::Vector3 place = RoadAwayFrom(car);
  car.TryEnqueueTask(std::make_shared<Dawdle>(place));
  DutyWatch watch(Game());
  const auto watchFor = [&](float seconds) {
    const float end = TimeController::TimeSinceDutyStart() + seconds;
    // The comma runs the watch at every check of the condition and drops its result, so the clock
    // alone decides when to stop. What the watch throws leaves through PlayUntil and reaches the
    // expectations below.
    PlayUntil([&] { return watch.Check(), TimeController::TimeSinceDutyStart() >= end; });
  };
  ShutIn(place);
  // The same wait twice: with the place shut in there is an excuse for standing still, with the
  // way open there is none.
  EXPECT_NO_THROW(watchFor(1000));
  ShutIn(place, false);
  EXPECT_THROW(watchFor(1000), std::runtime_error);
}

TEST(GreatFireNotices, ACrewWithoutWaterIsToldWhyItIsRefused) {
  // Uses a game with all screens, since the test reads the text that the player sees.
  UnitGame game("oswego", Screens::ALL);
  game.Level().dutyNumber = 3;
  Unit& truck = game.AddUnit("ve_techtruck");
  game.StartQuietDuty();
  CityFire& fire = *CityFire::Current();
  ASSERT_TRUE(fire.AddFire(fire.Grid().MostFlammableCell()));
  game.Selection().SelectUnit(truck);
  EXPECT_FALSE(game.Orders().SendSelectedUnits(*game.Game().sceneList.back(), false));
  // The refusal is immediate, but the panel needs some frames to show the reason.
  game.Frames(5);
  EXPECT_EQ(game.TextOf("mainPanel/mainText"), "Only those who carry water can fight this fire.");
}

}  // namespace
}  // namespace corvantis
