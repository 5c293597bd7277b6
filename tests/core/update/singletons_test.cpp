/*
 * Checks the two kinds of singleton, the one that lives as a component in a scene and the one made
 * on first use, and the object through which a routine hands back its result. The scene tests
 * drive a World by hand: Update runs the components, and EndFrame carries out what was marked for
 * destruction.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <atomic>
#include <thread>

#include "core/update/routineresponse.h"
#include "core/update/routinerunner.h"
#include "core/update/singleton.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"
#include "support/logrecord.h"

namespace corvantis {
namespace {

using testing::ElementsAre;

// Counts its calls, so that a test can tell the instance in charge from a surplus one, which is
// neither initialized nor updated.
class Manager final : public SceneSingleton<Manager> {
 public:
  int initialized = 0, updates = 0;
  bool kept = false;
  void Update() override { ++updates; }

 private:
  void InitializeSingleton() override {
    ++initialized;
    if (kept) engine::World::Current().KeepAcrossScenes(Object());
  }
};

// The surplus component disappears together with its object at the end of the frame. Destroying
// the first one clears the instance, and only then can a new component take the place.
TEST(SceneSingletonTest, TheFirstOneWinsUntilItIsDestroyed) {
  engine::World world;
  Manager& first = world.Create("first").Add<Manager>();
  Manager& second = world.Create("second").Add<Manager>();
  EXPECT_EQ(Manager::instance, &first);
  EXPECT_EQ(second.initialized, 0);
  world.Update();
  EXPECT_EQ(second.updates, 0);
  world.EndFrame();
  EXPECT_EQ(world.FindObject("second"), nullptr);
  EXPECT_EQ(Manager::instance, &first);
  EXPECT_EQ(first.initialized, 1);

  first.Object().Destroy();
  world.EndFrame();
  EXPECT_FALSE(Manager::instance);
  Manager& third = world.Create("third").Add<Manager>();
  EXPECT_EQ(Manager::getInstance(), &third);
  EXPECT_EQ(third.initialized, 1);
}

TEST(SceneSingletonTest, AskingForAMissingOneIsLogged) {
  LogRecord log;
  EXPECT_EQ(Manager::getInstance(), nullptr);
  EXPECT_THAT(log.lines, ElementsAre("UNINITIALIZED ACESSS"));
}

TEST(SceneSingletonTest, AKeptOneMeetsItsCopyInTheNextScene) {
  engine::World world;
  world.DefineScene("game", [&](engine::SceneObject& root) {
    auto manager = std::make_shared<Manager>();
    // Must be set before the component is added, because adding it runs InitializeSingleton, which
    // reads it.
    manager->kept = true;
    world.Create("manager", &root).Add(manager);
    world.Create("runner", &root).Add<RoutineRunner>();
  });
  world.LoadScene("game");
  world.EndFrame();
  const engine::Ref<Manager> first = Manager::instance;
  ASSERT_TRUE(first);
  for (int i = 0; i < 2; ++i) {
    world.LoadScene("game");
    world.Update();
    world.EndFrame();
  }
  world.Update();
  EXPECT_EQ(Manager::instance, first);
  // Two updates in the loop and one after it: the kept manager ran in each, and the copy that
  // every load brings never took over.
  EXPECT_EQ(first->updates, 3);
  EXPECT_TRUE(RoutineRunner::instance);  // what stood behind it in the scene is there as well
}

TEST(SingletonTest, IsMadeOnceWhateverThreadAsks) {
  static std::atomic<int> made = 0;
  struct Service : Singleton<Service> {
    Service() {
      // A constructor that throws leaves no instance behind, so the next request tries again. The
      // count ends at 2: the failed attempt and a single success for all eight threads.
      if (++made == 1) throw std::runtime_error("not yet");
    }
  };
  EXPECT_THROW(Service::instance(), std::runtime_error);
  std::vector<std::thread> threads;
  for (int i = 0; i < 8; ++i) threads.emplace_back([] { Service::instance(); });
  for (std::thread& thread : threads) thread.join();
  EXPECT_EQ(made, 2);
}

// The response is passed by value, yet the caller finds the result in its own object, so copies
// must lead to the same text. A failure before the assignment leaves the default.
engine::Routine Find(RoutineResponse<std::string> response, bool fails) {
  co_await engine::NextFrame();
  if (fails) throw std::runtime_error("not found");
  response.responseObject = "Ringwache";
}

TEST(RoutineResponseTest, HoldsTheResultOfARoutineOrTheDefault) {
  RoutineResponse<std::string> found, failed;
  engine::RunToEnd(Find(found, false));
  EXPECT_THROW(engine::RunToEnd(Find(failed, true)), std::runtime_error);
  EXPECT_EQ(found.responseObject, "Ringwache");
  EXPECT_EQ(failed.responseObject, "");
}

}  // namespace
}  // namespace corvantis
