/*
 * Checks the life of scene objects: the order of component hooks, destruction, parents, copies,
 * scenes and routines. Recorder components write each hook into a shared list and can run an
 * action inside a hook, which lets tests change the tree while the world is walking through it.
 * Frame advances the clock, updates the world and ends the frame; destruction and scene changes
 * are looked at after that. Taken hands over the list and empties it, so each comparison sees what
 * is new since the last.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/value.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

using testing::ElementsAre;

std::vector<std::string> calls;

// A described struct within a component, so that copying has to find references one level further
// down as well.
struct Seat {
  static constexpr const char* typeName = "RecorderSeat";
  static void Describe(Members<Seat>& m) { m("object", &Seat::object); }
  Ref<SceneObject> object;
};

class Recorder : public Component {
 public:
  static constexpr const char* typeName = "Recorder";
  static void Describe(Members<Recorder>& m) {
    // Copies carry the members named here. The actions in "on" are not among them.
    m.Base<Component>()("label", &Recorder::label)("friends", &Recorder::friends)("seats", &Recorder::seats);
  }
  void Say(const char* hook) {
    calls.push_back(label + "." + hook);
    // Taking the action out of the map before calling it makes it run once, even if it brings on
    // the same hook again, and keeps it alive while it runs.
    if (const auto once = on.extract(hook)) once.mapped()();
  }
  void Created() override { Say("created"); }
  void Enabled() override { Say("enabled"); }
  void Started() override { Say("started"); }
  void Update() override { Say("update"); }
  void LateUpdate() override { Say("late"); }
  void Disabled() override { Say("disabled"); }
  void Destroyed() override { Say("destroyed"); }

  std::string label;
  std::vector<Ref<Recorder>> friends;
  std::vector<Seat> seats;
  std::map<std::string, std::function<void()>> on;  // by hook
};

REGISTER_TYPE(Recorder);

class SceneTest : public testing::Test {
 protected:
  SceneTest() { calls.clear(); }
  void Frame() {
    TheClock().Advance(0.1);
    world.Update();
    world.EndFrame();
  }
  // Hooks see the label, as components from a layout see their members.
  Recorder& Make(const char* label, SceneObject* parent = nullptr) {
    // Adding to an active object calls Created and Enabled at once, so the label has to be set
    // before Add. Under an inactive parent both wait until the parent becomes active.
    SceneObject& object = world.Create(label, parent);
    auto recorder = std::make_shared<Recorder>();
    recorder->label = label;
    return static_cast<Recorder&>(object.Add(recorder));
  }
  std::vector<std::string> Taken() { return std::exchange(calls, {}); }

  World world;
};

TEST_F(SceneTest, HooksComeInOrder) {
  Recorder& a = Make("a");
  a.Object().SetActive(false);
  Taken();
  Recorder& b = Make("b", &a.Object());
  EXPECT_THAT(Taken(), ElementsAre());
  a.Object().SetActive(true);
  // The first recorder was created while still active, so it is merely enabled again. The second
  // one lay under an inactive parent and gets both hooks now.
  EXPECT_THAT(Taken(), ElementsAre("b.created", "a.enabled", "b.enabled"));
  Frame();
  EXPECT_THAT(Taken(), ElementsAre("a.started", "b.started", "a.update", "b.update", "a.late", "b.late"));
  b.SetEnabled(false);
  a.Object().Destroy();
  // Disabling is told at once, destroying not yet.
  EXPECT_THAT(Taken(), ElementsAre("b.disabled"));
  Frame();
  // The destroyed recorder still gets its last update. The second one was disabled before, so it
  // hears of its destruction without being disabled twice.
  EXPECT_THAT(Taken(), ElementsAre("a.update", "a.late", "a.disabled", "a.destroyed", "b.destroyed"));
}

TEST_F(SceneTest, DestructionTakesEffectAtTheEndOfTheFrame) {
  Recorder& a = Make("a");
  Ref<Recorder> reference = &a;
  Ref<SceneObject> child = &world.Create("child", &a.Object());
  a.Object().Destroy();
  EXPECT_TRUE(reference);
  // Until the frame ends, a destroyed object can still be reached and asked whether it is
  // destroyed.
  EXPECT_TRUE(child->Parent()->IsDestroyed());
  Frame();
  EXPECT_FALSE(reference);
  EXPECT_FALSE(child);
  EXPECT_EQ(world.FindObject("a"), nullptr);
}

TEST_F(SceneTest, AHookThatThrowsStopsNobodyElse) {
  struct Thrower : Component {
    void Update() override { throw std::runtime_error("broken"); }
  };
  // Made first, so its failure comes before the update of the other component.
  world.Create("thrower").Add<Thrower>();
  Make("a");
  Frame();
  EXPECT_THAT(Taken(), testing::Contains("a.update"));
}

TEST_F(SceneTest, ParentsChangeKeepingEitherPlace) {
  SceneObject& parent = world.Create("parent");
  parent.SetPosition({10, 0, 0});
  parent.SetRotation(Quaternion::Euler({0, 90, 0}));
  SceneObject& child = world.Create("child");
  child.SetPosition({1, 2, 3});
  // By default the place in the world is kept, and the local place becomes (-3, 2, -9). Keeping
  // the local place instead puts the child there when the parent is taken away, far from (1, 2,
  // 3).
  child.SetParent(&parent);
  EXPECT_NEAR(Distance(child.Position(), {1, 2, 3}), 0, 1e-4);
  child.SetParent(nullptr, SceneObject::Keep::LOCAL_PLACE);
  EXPECT_GT(Distance(child.Position(), {1, 2, 3}), 1);
  child.SetParent(&parent);
  // The parent is already above the child, so this would close a circle. It is refused and the
  // parent stays at the top.
  parent.SetParent(&child);
  EXPECT_EQ(parent.Parent(), nullptr);
}

TEST_F(SceneTest, CopiesKeepMembersAndLeadReferencesIntoTheCopy) {
  Recorder& outside = Make("outside");
  Recorder& top = Make("top");
  Recorder& inner = Make("inner", &top.Object());
  // One friend lies inside the copied tree and one outside. The first reference must lead to the
  // copy's own child, the second to the same object as before.
  top.friends = {&inner, &outside};
  top.seats = {{&inner.Object()}};
  SceneObject& copy = world.Copy(top.Object());
  Recorder* copied = copy.Get<Recorder>();
  ASSERT_TRUE(copied);
  EXPECT_EQ(copied->label, "top");
  ASSERT_EQ(copied->friends.size(), 2u);
  EXPECT_EQ(copied->friends[0].Get(), copy.Children()[0]->Get<Recorder>());
  EXPECT_EQ(copied->friends[1].Get(), &outside);
  EXPECT_EQ(copied->seats.at(0).object.Get(), copy.Children()[0].get());
}

TEST_F(SceneTest, ScenesReplaceEachOtherAndKeptObjectsStay) {
  world.DefineScene("menu", [&](SceneObject& root) { Make("menu", &root); });
  world.DefineScene("game", [&](SceneObject& root) { Make("game", &root); });
  Ref<Recorder> kept = &Make("kept");
  world.KeepAcrossScenes(kept->Object());
  std::vector<std::string> loaded;
  // Heard for one scene and then dropped: "game" is loaded later, but the list still holds "menu"
  // alone.
  world.OnNextSceneLoaded([&](const std::string& name) { loaded.push_back(name); });
  ASSERT_TRUE(world.LoadScene("menu"));
  Frame();
  Ref<SceneObject> menu = world.FindObject("menu");
  EXPECT_TRUE(menu);
  const auto loading = world.LoadSceneInBackground("game");
  // Without leave to activate, loading waits at 0.9 and the old scene stays. Once allowed, the
  // next frame completes the change.
  loading->allowActivation = false;
  for (int i = 0; i < 3; ++i) Frame();
  EXPECT_FLOAT_EQ(loading->progress, 0.9f);
  EXPECT_TRUE(menu);
  loading->allowActivation = true;
  Frame();
  EXPECT_TRUE(loading->done);
  EXPECT_FALSE(menu);
  EXPECT_TRUE(kept);
  EXPECT_THAT(world.LoadedScenes(), ElementsAre("game"));
  EXPECT_THAT(loaded, ElementsAre("menu"));
}

TEST_F(SceneTest, AnAddedSceneGoesWithItsOwnObjectsOnly) {
  world.DefineScene("game", [](SceneObject&) {});
  // Both objects are made without the given root. The actor still belongs to the scene and goes
  // with it, while the music is taken out by KeepAcrossScenes.
  world.DefineScene("film", [&](SceneObject&) {
    Make("actor");
    world.KeepAcrossScenes(Make("music").Object());
  });
  world.LoadScene("game");
  world.LoadScene("film", LoadMode::ADDITIVE);
  Frame();
  Frame();
  EXPECT_THAT(Taken(), testing::IsSupersetOf({"actor.enabled", "music.enabled"}));
  // Made after the added scene was loaded, so it does not go with that scene.
  Make("unit");
  world.UnloadScene("film");
  Frame();
  EXPECT_THAT(world.LoadedScenes(), ElementsAre("game"));
  EXPECT_FALSE(world.FindObject("actor"));
  EXPECT_TRUE(world.FindObject("unit"));
  EXPECT_TRUE(world.FindObject("music"));
}

TEST_F(SceneTest, HooksMayChangeTheTreeTheyStandIn) {
  SceneObject& top = world.Create("top");
  top.SetActive(false);
  Recorder &a = Make("a", &top), &b = Make("b", &top);
  // The whole tree is active before the first hook is called, so one component already finds its
  // sibling active.
  a.on["created"] = [&] { EXPECT_TRUE(b.Object().IsActive()); };
  // Moves the recorder behind its sibling while the row is being enabled. The sibling must be
  // neither skipped nor called twice.
  a.on["enabled"] = [&] { a.Object().SetSiblingIndex(1); };
  top.SetActive(true);
  EXPECT_THAT(Taken(), ElementsAre("a.created", "b.created", "a.enabled", "b.enabled"));

  const Ref<Recorder> rescued = &a;
  // After the move above, "b" is destroyed before "a", so its hook can still pull "a" out of the
  // dying tree. The eight new children make the list grow while it is being walked, and they go
  // down with their parent.
  b.on["destroyed"] = [&] {
    for (int i = 0; i < 8; ++i) world.Create("late", &top);
    a.Object().SetParent(nullptr);
  };
  top.Destroy();
  Frame();
  EXPECT_TRUE(rescued && rescued->IsActive());
  EXPECT_FALSE(world.FindObject("late"));
}

// A component made in a Started hook still gets its start and update in this frame. One made
// during the updates gets no update, but starts before the late updates and takes part in them.
TEST_F(SceneTest, WhatIsMadeInAFrameStartsBeforeItIsDrawn) {
  Recorder& a = Make("a");
  a.on["started"] = [&] { Make("b"); };
  a.on["update"] = [&] { Make("c"); };
  Taken();
  Frame();
  EXPECT_THAT(Taken(), ElementsAre("a.started", "b.created", "b.enabled", "b.started", "a.update", "c.created",
                                   "c.enabled", "b.update", "c.started", "a.late", "b.late", "c.late"));
}

// Counts before it waits, so starting alone already makes the count 1.
Routine CountFrames(int* count) {
  for (;; co_await NextFrame()) ++*count;
}

TEST_F(SceneTest, ARoutineStartedInAFrameWaitsForTheNext) {
  int count = 0;
  Recorder& a = Make("a");
  // Runs inside the first frame's update. The routine takes its first step at once and must not be
  // resumed in the same frame, or the count would be 2.
  a.on["update"] = [&] { a.StartRoutine(CountFrames(&count)); };
  Frame();
  EXPECT_EQ(count, 1);
  Frame();
  EXPECT_EQ(count, 2);
}

TEST_F(SceneTest, RoutinesEndWithTheirOwner) {
  // Lives in the routine's own frame, so its destructor shows when the routine is thrown away in
  // the middle of its endless loop.
  struct Guard {
    bool& ended;
    ~Guard() { ended = true; }
  };
  struct Worker {
    static Routine Run(bool& ended) {
      Guard guard{ended};
      for (;;) co_await NextFrame();
    }
  };
  // The routines write to these through references and the world outlives them, so both routines
  // have to end before the test does.
  bool hidden = false, destroyed = false;
  Recorder& a = Make("a");
  a.StartRoutine(Worker::Run(hidden));
  Frame();
  EXPECT_FALSE(hidden);
  // Going inactive ends the routine right here, while the one below lasts until the destroyed
  // object goes at the end of the frame.
  a.Object().SetActive(false);
  EXPECT_TRUE(hidden);
  a.Object().SetActive(true);
  a.StartRoutine(Worker::Run(destroyed));
  a.Object().Destroy();
  Frame();
  EXPECT_TRUE(destroyed);
}

}  // namespace
}  // namespace engine
