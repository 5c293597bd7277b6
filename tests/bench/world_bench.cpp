// Objects of the world: their updates, what they show and what finds them.
#include <benchmark/benchmark.h>

#include <array>

#include "engine/base/chance.h"
#include "engine/graphics/camera.h"
#include "engine/physics/boxcollider.h"
#include "engine/physics/physics.h"
#include "engine/physics/spherecollider.h"
#include "engine/scene/world.h"
#include "engine/view/spriteview.h"

namespace engine {
namespace {

constexpr float CITY = 100;  // units from side to side

// Writes its position in every update, so beside Counter it shows what moving an object costs on
// top of the bare call.
class Mover : public Component {
 public:
  void Update() override { Object().SetLocalPosition(Object().LocalPosition() + Vector3{0.001f, 0, 0}); }
};
class Counter : public Component {
 public:
  void Update() override { ++updates; }
  int updates = 0;
};

// The braces fix the order of evaluation: x takes the first random number and z the second, so a
// seed gives the same places everywhere.
Vector3 Somewhere(SeededRandom& random) { return {random.Value() * CITY, 0, random.Value() * CITY}; }

template <class T>
void UpdateObjects(benchmark::State& state) {
  World world;
  for (int i = 0; i < state.range(0); ++i) world.Create("object").Add<T>();
  for (auto _ : state) {
    world.Update();
    world.EndFrame();
  }
}
BENCHMARK(UpdateObjects<Counter>)->Arg(10'000)->Unit(benchmark::kMicrosecond);
BENCHMARK(UpdateObjects<Mover>)->Arg(10'000)->Unit(benchmark::kMicrosecond);

// Counts once when it first runs and once more after each NextFrame. It never returns, so the
// number behind steps must live as long as the routine.
Routine Count(int* steps) {
  for (;; co_await NextFrame()) ++*steps;
}

void StepRoutines(benchmark::State& state) {
  World world;
  for (int i = 0; i < state.range(0); ++i) {
    Counter& owner = world.Create("object").Add<Counter>();
    // Switched off so that Update doesn't add to the same number and the routine's step is what is
    // measured.
    owner.SetEnabled(false);
    owner.StartRoutine(Count(&owner.updates));
  }
  for (auto _ : state) {
    world.Update();
    world.EndFrame();
  }
}
BENCHMARK(StepRoutines)->Arg(1'000)->Unit(benchmark::kMicrosecond);

// Every tenth has a routine.
void MakeAndDestroyObjects(benchmark::State& state) {
  World world;
  for (auto _ : state) {
    for (int i = 0; i < state.range(0); ++i) {
      Counter& counter = world.Create("object").Add<Counter>();
      if (i % 10 == 0) counter.StartRoutine(Count(&counter.updates));
      // Destroyed before an update has reached it, as are the 1,000 of 10,000 objects that have a
      // routine. EndFrame follows once for the whole batch.
      counter.Object().Destroy();
    }
    world.EndFrame();
  }
}
BENCHMARK(MakeAndDestroyObjects)->Arg(10'000)->Unit(benchmark::kMillisecond);

// Most stand still; the moving ones are trigger volumes that tell of all others.
struct City {
  // The first bodies, as many as are to move, become sphere triggers, and the rest become boxes
  // turned at random. The closing physics update comes before the timed loops, so they don't pay
  // for the first one.
  City(int64_t colliders, int64_t moving) {
    for (int64_t i = 0; i < colliders; ++i) {
      SceneObject& object = world.Create("body");
      object.SetLocalPosition(Somewhere(random));
      if (i < moving) {
        object.Add<SphereCollider>().SetTrigger(true);
        movers.push_back(&object);
      } else {
        object.SetLocalRotation(Quaternion::Euler({0, random.Value() * 360, 0}));
        object.Add<BoxCollider>();
      }
    }
    Physics::Update();
  }
  // The seed is fixed, and CastRays draws its starting points from the same series after the
  // bodies have used theirs.
  SeededRandom random{1};
  World world;
  std::vector<SceneObject*> movers;
};

// Needs at least one mover, as the first of them decides when all turn round.
void MoveColliders(benchmark::State& state) {
  City city(state.range(0), state.range(1));
  float step = 0.02f;
  for (auto _ : state) {
    for (SceneObject* object : city.movers) object->SetLocalPosition(object->LocalPosition() + Vector3{step, 0, step});
    Physics::Update();
    // Watches x of the first mover alone, so others may pass the edge of the city before the step
    // changes its sign.
    if (city.movers.front()->LocalPosition().x > CITY || city.movers.front()->LocalPosition().x < 0) step = -step;
  }
}
BENCHMARK(MoveColliders)->Args({5'000, 200})->Args({50'000, 200})->Unit(benchmark::kMicrosecond);

void CastRays(benchmark::State& state) {
  City city(state.range(0), 0);
  // Range 1 is the sideways part for 10 units down: from a height of 30 a ray reaches the ground
  // 0, 30 or 90 units further along x, so a flatter ray crosses more of the city.
  const Vector3 direction = Vector3{static_cast<float>(state.range(1)), -10, 0}.Normalized();
  std::array<RayHit, 25> buffer;
  int64_t hits = 0;
  for (auto _ : state) hits += Physics::Cast({Somewhere(city.random) + Vector3{0, 30, 0}, direction}, buffer).size();
  // Hits per ray, so that a change in speed can be told from a change in what is found.
  state.counters["hits"] = static_cast<double>(hits) / static_cast<double>(state.iterations());
}
BENCHMARK(CastRays)->Args({5'000, 0})->Args({5'000, 10})->Args({5'000, 30});

// What a frame costs before the renderer sees anything.
void CollectViews(benchmark::State& state) {
  World world;
  SeededRandom random(1);
  for (int64_t i = 0; i < state.range(0); ++i) {
    SceneObject& object = world.Create("sprite");
    object.SetLocalPosition(Somewhere(random));
    object.Add<SpriteView>();
  }
  RenderQueue queue;
  const Camera camera;
  for (auto _ : state) {
    View::ShowAll(queue, camera);
    // Without this the queue would keep the views of earlier iterations and grow.
    queue.Clear();
  }
}
BENCHMARK(CollectViews)->Arg(10'000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
