// Frames of Neubrandenburg at 1920 by 1080, from the height that the argument names. Without a graphics card the
// driver's work is in the time of a frame; MapQueue is the game's own share of it.
#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include "engine/view/view.h"
#include "support/mapstage.h"

namespace {

enum class Motion { NONE, PAN, ZOOM };

void PlaceCamera(MapStage& stage, float height, Motion motion, int frame) {
  // About ten pixels a frame, there and back.
  const float swing = std::sin(static_cast<float>(frame) / 60) * height;
  const float east = motion == Motion::PAN ? swing : 0, up = motion == Motion::ZOOM ? swing / 100 : 0;
  stage.camera->Object().SetPosition({19 + east, height + up, -21});
}

void MapFrame(benchmark::State& state, Motion motion) {
  MapStage stage("neubrandenburg", {1920, 1080});
  int frame = 0;
  const auto draw = [&] {
    PlaceCamera(stage, static_cast<float>(state.range(0)), motion, frame++);
    stage.renderer.Redraw();
    stage.Draw();
    glFinish();
  };
  while (frame < 30) draw();
  for (auto _ : state) draw();
  state.counters["calls"] = stage.renderer.LastFrame().calls;
  state.counters["triangles"] = stage.renderer.LastFrame().triangles;
}

void MapQueue(benchmark::State& state) {
  MapStage stage("neubrandenburg", {1920, 1080});
  engine::RenderQueue queue;
  int frame = 0;
  for (auto _ : state) {
    PlaceCamera(stage, static_cast<float>(state.range(0)), Motion::ZOOM, frame++);
    engine::View::ShowAll(queue, stage.camera->Cam().Lens());
    queue.Clear();
  }
}

void AtThreeHeights(benchmark::internal::Benchmark* run) {
  run->Arg(38)->Arg(12)->Arg(3)->Iterations(120)->Unit(benchmark::kMillisecond);
}
BENCHMARK_CAPTURE(MapFrame, still, Motion::NONE)->Apply(AtThreeHeights);
BENCHMARK_CAPTURE(MapFrame, panning, Motion::PAN)->Apply(AtThreeHeights);
BENCHMARK_CAPTURE(MapFrame, zooming, Motion::ZOOM)->Apply(AtThreeHeights);
BENCHMARK(MapQueue)->Apply(AtThreeHeights);

}  // namespace
