/*
 * Checks ray casts, searches for colliders and trigger reports on colliders that stand in a real
 * world. The static Physics functions take no world, yet see what the fixture's world holds, so
 * the tests build objects with Make and can ask right away, with no frame in between. Searches
 * write into a buffer that the caller lends, and its size limits the answer. Trigger reports need
 * whole frames: watchers write into a shared log, which Frame hands over and empties.
 */
#include "engine/physics/physics.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <array>

#include "engine/physics/boxcollider.h"
#include "engine/physics/groundcollider.h"
#include "engine/physics/polygoncollider.h"
#include "engine/physics/spherecollider.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

constexpr Ray DOWN{{0, 10, 0}, {0, -2, 0}};  // of any length

class PhysicsTest : public testing::Test {
 protected:
  // The place is relative to the parent and is set before the component is added, so the collider
  // starts out where it belongs.
  template <class T>
  T& Make(const char* name, Vector3 place, SceneObject* parent = nullptr) {
    SceneObject& object = world.Create(name, parent);
    object.SetLocalPosition(place);
    return object.Add<T>();
  }
  // The buffer has room for as many hits as may come back, and the nearest ones fill it. Names are
  // copied out because the buffer ends with the call.
  std::vector<std::string> Cast(const Ray& ray, size_t most = 25, float length = INFINITY, uint32_t layers = ~0u) {
    std::vector<RayHit> buffer(most);
    std::vector<std::string> names;
    for (const RayHit& hit : Physics::Cast(ray, buffer, length, layers)) names.push_back(hit.collider->Object().name);
    return names;
  }
  static std::vector<std::string> Names(std::span<Collider* const> colliders) {
    std::vector<std::string> names;
    for (const Collider* collider : colliders) names.push_back(collider->Object().name);
    return names;
  }

  // Declared before the world and so destroyed after it: a watcher that hears something while the
  // world is torn down still has a log to write to.
  std::vector<std::string> log;
  World world;
  // Lent to one search after another, so a result has to be read before the next search. Names
  // does that at once.
  std::array<Collider*, 8> found;
};

// From y = 10 the ray meets the top of "high" at 5.5, after 4.5, and that of "middle" at 3.5,
// after 6.5, so a length of 7 ends before "low". The ball "around" holds the start of the ray and
// is left out, but counts when the ray comes from below. The ground is met from above and not from
// below.
TEST_F(PhysicsTest, RaysGiveTheNearestFirst) {
  Make<SphereCollider>("low", {0, 1, 0});
  Make<BoxCollider>("high", {0, 5, 0});
  Make<GroundCollider>("ground", {});
  Make<SphereCollider>("around", {0, 10, 0});
  Make<SphereCollider>("beside", {3, 5, 0});
  Make<BoxCollider>("middle", {0, 3, 0}).Object().layer = 4;
  EXPECT_THAT(Cast(DOWN), ElementsAre("high", "middle", "low", "ground"));
  EXPECT_THAT(Cast(DOWN, 2), ElementsAre("high", "middle"));
  EXPECT_THAT(Cast(DOWN, 9, 7), ElementsAre("high", "middle"));
  EXPECT_THAT(Cast(DOWN, 9, INFINITY, ~(1u << 4)), ElementsAre("high", "low", "ground"));
  EXPECT_THAT(Cast({{0, -1, 0}, UP}), ElementsAre("low", "middle", "high", "around"));

  // The distance is in world units, 10 - 5.5 = 4.5, although the direction has a length of 2.
  const RayHit hit = Physics::CastNearest(DOWN);
  EXPECT_FLOAT_EQ(hit.distance, 4.5f);
  EXPECT_FLOAT_EQ(hit.point.y, 5.5f);
  EXPECT_EQ(Physics::CastNearest({{50, 1, 0}, UP}).collider, nullptr);
}

TEST_F(PhysicsTest, CollidersFollowTheirObjects) {
  SceneObject& parent = world.Create("parent");
  SceneObject& between = world.Create("between", &parent);
  Collider& box = Make<BoxCollider>("box", {1, 0, 0}, &between);
  EXPECT_THAT(Cast(DOWN), IsEmpty());
  parent.SetPosition({-1, 0, 0});
  EXPECT_THAT(Cast(DOWN), ElementsAre("box"));
  parent.SetPosition({0, 0, -1});
  EXPECT_THAT(Cast(DOWN), IsEmpty());
  // The turn takes the box's offset from (1, 0, 0) to (0, 0, 1). That makes up for the parent's z
  // of -1 and puts the box back under the ray.
  parent.SetLocalRotation(Quaternion::Euler({0, -90, 0}));
  EXPECT_THAT(Cast(DOWN), ElementsAre("box"));
  parent.SetLocalScale({0, 0, 0});
  EXPECT_THAT(Cast(DOWN), IsEmpty());
  parent.SetLocalScale({1, 1, 1});
  box.SetEnabled(false);
  EXPECT_THAT(Cast(DOWN), IsEmpty());
  box.SetEnabled(true);
  parent.SetActive(false);
  EXPECT_THAT(Cast(DOWN), IsEmpty());
  parent.SetActive(true);
  // Only the top of the copy gets the new name. The child in it is still called "box" and lies in
  // the same place, so the ray meets both.
  world.Copy(parent).name = "copy";
  EXPECT_THAT(Cast(DOWN), ElementsAre("box", "box"));
  // Destroying takes effect at the end of the frame, hence EndFrame before the last cast.
  parent.Destroy();
  world.EndFrame();
  EXPECT_THAT(Cast(DOWN), ElementsAre("box"));
}

TEST_F(PhysicsTest, FindsWhatLiesAtAPointAndInABox) {
  // Turned by 45 degrees, the box reaches 0.71 along x, so it holds the point at x = 0.65 but not
  // the one at (0.45, 0.45). Without the turn both answers would be the other way round.
  Make<BoxCollider>("box", {0, 0, 0}).Object().SetLocalRotation(Quaternion::Euler({0, 45, 0}));
  Make<SphereCollider>("sphere", {1, 0, 1});
  auto& area = Make<PolygonCollider>("area", {0, 0, 0});
  area.Object().SetLocalRotation(Quaternion::Euler({90, 0, 0}));
  area.Set({{0, 0}, {4, 0}, {0, 4}}, 0.2f);  // east and north
  EXPECT_THAT(Names(Physics::FindAt({0.65f, 0, 0.02f}, found)), UnorderedElementsAre("box", "area"));
  EXPECT_THAT(Names(Physics::FindAt({0.45f, 0, 0.45f}, found)), ElementsAre("area"));
  // Within the outline, since 0.1 + 3.5 is less than 4, but too high for a thickness of 0.2.
  EXPECT_THAT(Names(Physics::FindAt({0.1f, 0.4f, 3.5f}, found)), IsEmpty());
  // The second argument is the whole size, not half of it: this box spans y from 0.25 to 0.75 and
  // stays above the flat area. With a length of 2.5 it reaches z = 1.25 and so the sphere at z =
  // 1.
  EXPECT_THAT(Names(Physics::FindInBox({1, 0.5f, 0}, {0.5f, 0.5f, 0.5f}, {}, found)), IsEmpty());
  EXPECT_THAT(Names(Physics::FindInBox({1, 0.5f, 0}, {0.5f, 0.5f, 2.5f}, {}, found)), ElementsAre("sphere"));
  // All three colliders lie in this box, but the buffer has room for two.
  EXPECT_EQ(Physics::FindInBox({}, {9, 9, 9}, {}, std::span(found).first(2)).size(), 2u);
}

// Writes down who comes and goes.
class Watcher : public Component, public TriggerListener {
 public:
  // Logged before the action runs, so the entry stands whatever the action does to the other
  // collider.
  void TriggerEntered(Collider&, Collider& other) override {
    Say("+" + other.Object().name);
    if (onEntered) onEntered(other);
  }
  void TriggerLeft(Collider&, Collider& other) override { Say("-" + other.Object().name); }
  void Say(const std::string& text) { log->push_back(Object().name + text); }

  // Has to be set before the first report, as Say writes through it unchecked.
  std::vector<std::string>* log = nullptr;
  std::function<void(Collider&)> onEntered;
};

class Triggers : public PhysicsTest {
 protected:
  // A second call for the same collider adds a second watcher, which logs for itself.
  Watcher& Watch(Collider& collider) {
    auto watcher = std::make_shared<Watcher>();
    watcher->log = &log;
    return static_cast<Watcher&>(collider.Object().Add(watcher));
  }
  // Physics::Update stands before EndFrame because destroyed objects last until then, and watchers
  // read the names of those that leave.
  std::vector<std::string> Frame() {
    world.Update();
    Physics::Update();
    world.EndFrame();
    return std::exchange(log, {});
  }
};

TEST_F(Triggers, TellWhoEntersAndLeaves) {
  SceneObject& vehicle = world.Create("vehicle");
  Collider& body = Make<SphereCollider>("body", {}, &vehicle);
  Collider& camera = Make<SphereCollider>("camera", {5, 0, 0});
  Watch(camera), Watch(body);
  // One trigger among the two is enough for both sides to be told.
  camera.SetTrigger(true);
  EXPECT_THAT(Frame(), IsEmpty());
  vehicle.SetPosition({4.5f, 0, 0});
  EXPECT_THAT(Frame(), UnorderedElementsAre("camera+body", "body+camera"));
  // Still touching, from the other side now, so there is nothing new to tell.
  vehicle.SetPosition({5.5f, 0, 0});
  EXPECT_THAT(Frame(), IsEmpty());
  vehicle.SetPosition({7, 0, 0});
  EXPECT_THAT(Frame(), UnorderedElementsAre("camera-body", "body-camera"));

  // Solid ones don't tell, nor do layers that nobody watches.
  vehicle.SetPosition({5, 0, 0});
  camera.SetTrigger(false);
  EXPECT_THAT(Frame(), IsEmpty());
  camera.SetTrigger(true);
  // Leaves out the body until it is moved to layer 3 below.
  camera.SetWatchedLayers(1u << 3);
  EXPECT_THAT(Frame(), IsEmpty());
  body.Object().layer = 3;
  vehicle.SetPosition({5.1f, 0, 0});
  EXPECT_THAT(Frame(), UnorderedElementsAre("camera+body", "body+camera"));
  EXPECT_THAT(Names(camera.Touching()), ElementsAre("body"));
}

// However one side goes, both hear of it, while both can still be looked at.
TEST_F(Triggers, TellOfThoseThatAreGone) {
  // Each entry is given the collider that is to go. Some entries reach for its parent, so both
  // objects are made with one.
  const std::pair<const char*, std::function<void(Collider&)>> ends[] = {
      {"disabled", [](Collider& one) { one.SetEnabled(false); }},
      {"inactive", [](Collider& one) { one.Object().SetActive(false); }},
      {"parent inactive", [](Collider& one) { one.Object().Parent()->SetActive(false); }},
      {"component destroyed", [](Collider& one) { one.Destroy(); }},
      {"destroyed", [](Collider& one) { one.Object().Destroy(); }},
      {"parent destroyed", [](Collider& one) { one.Object().Parent()->Destroy(); }},
      {"moved",
       [](Collider& one) {
         one.Object().SetPosition({9, 9, 9});
       }},
      {"scaled", [](Collider& one) { one.Object().SetLocalScale({}); }},
      {"scene changed", [this](Collider&) { world.LoadScene("other"); }},
  };
  world.DefineScene("first", [](SceneObject&) {});
  world.DefineScene("other", [](SceneObject&) {});
  for (const bool watcherGoes : {false, true})
    for (const auto& [name, end] : ends) {
      // Loading the scene again clears away the pair of the round before, which would otherwise
      // touch the new pair and add to the two reports.
      world.LoadScene("first");
      world.EndFrame();
      Collider& scene = Make<BoxCollider>("scene", {}, &world.Create("incident"));
      Collider& camera = Make<SphereCollider>("camera", {0.3f, 0, 0}, &world.Create("facility"));
      camera.SetTrigger(true);
      Watch(scene), Watch(camera);
      EXPECT_EQ(Frame().size(), 2u) << name;
      // The camera is the only trigger, so taking turns covers both a trigger that goes and a
      // trigger that is left behind.
      end(watcherGoes ? camera : scene);
      EXPECT_THAT(Frame(), UnorderedElementsAre("camera-scene", "scene-camera")) << name << watcherGoes;
      // The leaving is told once and not again in the next frame.
      EXPECT_THAT(Frame(), IsEmpty()) << name;
    }
}

TEST_F(Triggers, ListenersMayEndWhatTheyHearOf) {
  Collider& volume = Make<BoxCollider>("volume", {});
  volume.SetTrigger(true);
  // Switches the other one off in the middle of the reports about its entering. So "a" and "b" are
  // each announced once, to this watcher, while their leaving reaches both watchers of the volume
  // and their own.
  Watch(volume).onEntered = [](Collider& other) { other.Object().SetActive(false); };
  Watch(volume);
  for (const char* name : {"a", "b"}) Watch(Make<BoxCollider>(name, {}));
  // Whoever comes later in the row hears neither half of it.
  EXPECT_THAT(Frame(), UnorderedElementsAre("volume+a", "volume-a", "volume-a", "a-volume", "volume+b", "volume-b",
                                            "volume-b", "b-volume"));
  EXPECT_THAT(Names(volume.Touching()), IsEmpty());
}

}  // namespace
}  // namespace engine
