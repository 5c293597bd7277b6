/*
 * Measures two costs of running the game: a frame of the update system while objects leave and
 * rejoin it, and the spawning of list rows with and without a pool. Both benchmarks build their
 * own world and do a first update or spawn before the timed loop, so that start-up work stays out
 * of the figures.
 */
#include <benchmark/benchmark.h>

#include <memory>

#include "core/pool/templatedatabase.h"
#include "core/update/updatable.h"
#include "core/update/updatesystem.h"
#include "engine/scene/world.h"
#include "engine/ui/graphics/icon.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/rectangle.h"

namespace corvantis {
namespace {

struct Unit final : Updatable {
  void CustomUpdate() override { benchmark::DoNotOptimize(++frames); }
  UpdateCategory GetUpdateCategory() const override { return UpdateCategory::MAP_UNITS; }
  int frames = 0;
};

// A frame of the update system with 5000 objects, of which so many leave and as many come.
void UpdateComingAndGoing(benchmark::State& state) {
  engine::World world;
  UpdateSystem& updates = world.Create("updates").Add<UpdateSystem>();
  std::vector<Unit*> units;
  for (int i = 0; i < 5000; ++i) units.push_back(&world.Create("unit").Add<Unit>());
  updates.Update();
  size_t next = 0;
  for (auto _ : state) {
    for (int i = 0; i < state.range(0); ++i) {
      // The index runs on from frame to frame and wraps at 5000, so with 1000 a frame five frames
      // take every unit once instead of the same thousand again.
      Unit* unit = units[next++ % units.size()];
      UpdateSystem::RemoveUpdateable(unit);
      UpdateSystem::AddUpdateable(unit);
    }
    updates.Update();
  }
}
BENCHMARK(UpdateComingAndGoing)->Arg(0)->Arg(10)->Arg(1000)->Arg(5000)->Unit(benchmark::kMicrosecond);

// A list row of ten elements, out of 300 templates.
void Spawn(benchmark::State& state) {
  const bool pooled = state.range(0);
  engine::World world;
  for (int i = 0; i < 300; ++i)
    world.DefineTemplate("Template" + std::to_string(i), [&](engine::SceneObject& top) {
      top.Add<engine::Rectangle>();
      for (int part = 0; part < 9; ++part) {
        engine::SceneObject& element = world.Create("element" + std::to_string(part), &top);
        element.Add<engine::Rectangle>();
        if (part % 3 == 0)
          element.Add<engine::Icon>();
        else
          element.Add<engine::Text>();
      }
    });
  TemplateDatabase& database = world.Create("TemplateDatabase").Add<TemplateDatabase>();
  // Named with a capital here and spawned in lower case below, so the name must be found whatever
  // its case. At most 51 rows are out at once, the first one and 50 timed ones, so a pool of 100
  // is enough.
  if (pooled) database.AddToDatabase({{.name = "Template250", .initialPool = 100, .maxPool = 100}});
  engine::SceneObject& list = world.Create("list");
  database.Spawn("template250", &list);
  std::vector<engine::SceneObject*> rows;
  for (auto _ : state) {
    rows.push_back(database.Spawn("template250", &list));
    if (rows.size() < 50) continue;
    // Giving rows back in batches of 50 keeps the list short, and the stopped timer keeps Despawn
    // out of the figure.
    state.PauseTiming();
    for (engine::SceneObject* row : rows) TemplateDatabase::Despawn(row);
    rows.clear();
    world.EndFrame();
    state.ResumeTiming();
  }
}
BENCHMARK(Spawn)->ArgName("pooled")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace corvantis
