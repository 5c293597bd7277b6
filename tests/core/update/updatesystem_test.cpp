/*
 * Checks in which order and from which frame on UpdateSystem runs the objects registered with it.
 * Objects write their names into a shared list when they are called, and Frame plays one frame and
 * returns that list. Requests to add or remove are collected and take effect with a later frame's
 * start, so the tests compare the lists of successive frames.
 */
#include "core/update/updatesystem.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/update/runninggame.h"
#include "core/update/updatable.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"
#include "support/logrecord.h"

namespace corvantis {
namespace {

using engine::LogLevel;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// Shared by all the objects below and emptied at the start of each Frame.
std::vector<std::string> calls;

// Not part of a scene, like the grids of the city.
struct Grid : engine::Subscriber, IUpdatable {
  Grid(std::string name, UpdateCategory category) : name(std::move(name)), category(category) {}
  void CustomUpdate() override {
    calls.push_back(name);
    // Runs after the name is noted, so a test can add, remove or destroy objects in the middle of
    // a frame.
    if (then) then();
  }
  UpdateCategory GetUpdateCategory() const override { return category; }

  std::string name;
  UpdateCategory category;
  std::function<void()> then;
};

// A component that needs no call of AddUpdateable: it is registered while it is enabled.
struct Marker : Updatable {
  void CustomUpdate() override { calls.push_back(Object().name); }
  UpdateCategory GetUpdateCategory() const override { return UpdateCategory::MAP_UNITS; }
};

class UpdateSystemTest : public testing::Test {
 protected:
  std::vector<std::string> Frame() {
    calls.clear();
    world.Update();
    world.EndFrame();
    return calls;
  }

  engine::World world;
  engine::SceneObject& object = world.Create("updates");
  LogRecord log;
};

// Categories decide the order, and within one the order of registration does: the tutorial pair
// runs before "fire", although "fire" was added first. NEVER is kept in the lists but not called.
TEST_F(UpdateSystemTest, RunsByCategoryFromTheFrameAfterTheRegistration) {
  Grid fire("fire", UpdateCategory::LARGE_AREA_SIMULATION), never("never", UpdateCategory::NEVER);
  Grid lesson("lesson", UpdateCategory::TUTORIAL), second("second", UpdateCategory::TUTORIAL);
  for (Grid* grid : {&fire, &never, &lesson, &second}) UpdateSystem::AddUpdateable(grid);
  const auto& system = object.Add<UpdateSystem>();  // they were there before it
  EXPECT_THAT(Frame(), ElementsAre("lesson", "second", "fire"));
  EXPECT_EQ(system.UpdateObjects()[static_cast<size_t>(UpdateCategory::NEVER)].at(0).unit.Get(), &never);

  Grid late("late", UpdateCategory::MAP_UNITS);
  // Both requests come in mid-frame, so "fire" still runs in this frame and "late" starts in the
  // next.
  lesson.then = [&] { UpdateSystem::AddUpdateable(&late), UpdateSystem::RemoveUpdateable(&fire); };
  EXPECT_THAT(Frame(), ElementsAre("lesson", "second", "fire"));
  lesson.then = nullptr;
  EXPECT_THAT(Frame(), ElementsAre("lesson", "second", "late"));
}

// For one object the last request before a frame decides: "brief" is added and removed, and never
// runs.
TEST_F(UpdateSystemTest, TheLastRequestOfAFrameCounts) {
  object.Add<UpdateSystem>();
  Grid a("a", UpdateCategory::MAP_UNITS), b("b", UpdateCategory::MAP_UNITS), brief("brief", UpdateCategory::MAP_UNITS);
  UpdateSystem::AddUpdateable(&a);
  UpdateSystem::AddUpdateable(&b);
  UpdateSystem::AddUpdateable(&brief);
  UpdateSystem::RemoveUpdateable(&brief);
  EXPECT_THAT(Frame(), ElementsAre("a", "b"));
  UpdateSystem::RemoveUpdateable(&a);
  UpdateSystem::AddUpdateable(&a);
  // Removing and adding again in one go is no empty step: "a" moves behind "b".
  EXPECT_THAT(Frame(), ElementsAre("b", "a"));
  UpdateSystem::AddUpdateable(&b);
  // Adding an object that is already registered gives it a second entry, so it runs twice. One
  // removal then takes the earlier entry, which leaves "a", "b".
  EXPECT_THAT(Frame(), ElementsAre("b", "a", "b"));
  UpdateSystem::RemoveUpdateable(&b);
  EXPECT_THAT(Frame(), ElementsAre("a", "b"));
  b.category = UpdateCategory::TUTORIAL;  // it is found where it was registered
  UpdateSystem::RemoveUpdateable(&b);
  EXPECT_THAT(Frame(), ElementsAre("a"));
  UpdateSystem::RemoveUpdateable(&a);
  // The old entry has to go from the category it was made in and the new one into the changed
  // category; a single "a" shows that neither was left over.
  a.category = UpdateCategory::TUTORIAL;
  UpdateSystem::AddUpdateable(&a);
  EXPECT_THAT(Frame(), ElementsAre("a"));
  UpdateSystem::AddUpdateable(&a);
  UpdateSystem::RemoveUpdateable(&a);
  EXPECT_THAT(Frame(), ElementsAre());
}

TEST_F(UpdateSystemTest, WhatIsDestroyedRunsNoMore) {
  object.Add<UpdateSystem>();
  auto grid = std::make_unique<Grid>("grid", UpdateCategory::LARGE_AREA_SIMULATION);
  Grid first("first", UpdateCategory::TUTORIAL);
  engine::SceneObject& marker = world.Create("marker");
  marker.Add<Marker>();
  world.Create("label", &marker).Add<Marker>();
  Marker& part = world.Create("part").Add<Marker>();
  UpdateSystem::AddUpdateable(grid.get());
  UpdateSystem::AddUpdateable(&first);
  EXPECT_THAT(Frame(), ElementsAre("first", "marker", "label", "part", "grid"));
  // All three kinds of end happen before their turn in the same frame: a destroyed object with its
  // child "label", a destroyed single object, and a deleted grid that never took back its
  // registration. None is called, not even in this frame.
  first.then = [&] { marker.Destroy(), part.Destroy(), grid.reset(); };
  EXPECT_THAT(Frame(), ElementsAre("first"));
  first.then = nullptr;
  EXPECT_THAT(Frame(), ElementsAre("first"));
}

TEST_F(UpdateSystemTest, ComponentsRunWhileTheyAreEnabled) {
  object.Add<UpdateSystem>();
  Marker& marker = world.Create("marker").Add<Marker>();
  EXPECT_THAT(Frame(), ElementsAre("marker"));
  marker.SetEnabled(false);
  EXPECT_THAT(Frame(), ElementsAre());
  marker.SetEnabled(true);
  EXPECT_THAT(Frame(), ElementsAre("marker"));
}

// An object that cannot name its category is logged and not registered. One that throws while
// running is logged, but "good" after it still runs, and the next frame calls the thrower again.
TEST_F(UpdateSystemTest, FailuresStopNobodyElse) {
  struct Lost : Grid {
    using Grid::Grid;
    UpdateCategory GetUpdateCategory() const override { throw std::runtime_error("no category"); }
  };
  object.Add<UpdateSystem>();
  Grid bad("bad", UpdateCategory::MAP_UNITS), good("good", UpdateCategory::MAP_UNITS);
  Lost lost("lost", UpdateCategory::MAP_UNITS);
  bad.then = [] { throw std::runtime_error("broken"); };
  UpdateSystem::AddUpdateable(nullptr);
  UpdateSystem::AddUpdateable(&bad);
  UpdateSystem::AddUpdateable(&lost);
  UpdateSystem::AddUpdateable(&good);
  EXPECT_THAT(Frame(), ElementsAre("bad", "good"));
  EXPECT_THAT(log.lines,
              ElementsAre("Attempting to add null to udate system", "no category", "broken",
                          HasSubstr("Exception in custom update : "), "Exception in custom update category=MAP_UNITS"));
  EXPECT_THAT(Frame(), ElementsAre("bad", "good"));
}

// The check comes last in the frame and only while the static switch is on. Switch and game are
// put back at the end, since the game is a local object and both would reach into later tests.
TEST_F(UpdateSystemTest, TheLevelIsCheckedAfterTheObjectsWhereAsked) {
  struct Game : RunningGame {
    void CheckLevel() override { calls.push_back("check"); }
  } game;
  SetGame(&game);
  object.Add<UpdateSystem>();
  Grid grid("grid", UpdateCategory::LARGE_AREA_SIMULATION);
  UpdateSystem::AddUpdateable(&grid);
  EXPECT_THAT(Frame(), ElementsAre("grid"));
  UpdateSystem::checkLevelDataIsOk = true;
  EXPECT_THAT(Frame(), ElementsAre("grid", "check"));
  UpdateSystem::checkLevelDataIsOk = false;
  SetGame(nullptr);
}

// The request for "grid" is still waiting when the surplus system is created and removed again;
// the first system must still find it.
TEST_F(UpdateSystemTest, ASecondOneTakesNoRequestsAway) {
  object.Add<UpdateSystem>();
  Grid grid("grid", UpdateCategory::MAP_UNITS);
  UpdateSystem::AddUpdateable(&grid);
  world.Create("second").Add<UpdateSystem>();
  world.EndFrame();
  EXPECT_THAT(Frame(), ElementsAre("grid"));
}

// The second Frame carries out the destruction. "old" goes with its system, while "next",
// requested when no system exists, waits for the new one.
TEST_F(UpdateSystemTest, ANewOneStartsEmpty) {
  object.Add<UpdateSystem>();
  Grid old("old", UpdateCategory::MAP_UNITS), next("next", UpdateCategory::MAP_UNITS);
  UpdateSystem::AddUpdateable(&old);
  Frame();
  object.Destroy();
  Frame();
  UpdateSystem::AddUpdateable(&next);
  world.Create("updates").Add<UpdateSystem>();
  EXPECT_THAT(Frame(), ElementsAre("next"));
}

}  // namespace
}  // namespace corvantis
