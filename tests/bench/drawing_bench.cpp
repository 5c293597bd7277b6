// Off-screen, so on machines without a graphics card the software driver's work is in the figures: the small window
// shows what a frame costs the processor, the large one what it costs to paint it as well.
#include <benchmark/benchmark.h>

#include <cmath>

#include "engine/graphics/camera.h"
#include "engine/graphics/canvasgeometry.h"
#include "engine/graphics/drawlist.h"
#include "engine/graphics/linemesh.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/renderqueue.h"
#include "engine/graphics/texture.h"
#include "engine/graphics/window.h"

namespace engine {
namespace {

struct Stage {
  Window window;
  Renderer renderer;
  Camera camera;

  explicit Stage(int width)
      : window({.title = "benchmark", .size = {width, width * 9 / 16}, .offscreen = true}), renderer(window) {
    camera.position = {0, 50, 0};
    camera.rotation = Quaternion::Euler({90, 0, 0});
    camera.screenSize = {static_cast<float>(width), width * 9.0f / 16};
  }
  template <typename Draw>
  void Run(benchmark::State& state, Draw draw) {
    for (auto _ : state) {
      renderer.Redraw();
      renderer.Begin();
      draw();
      renderer.Present();
    }
    state.counters["calls"] = renderer.LastFrame().calls;
    state.counters["triangles"] = renderer.LastFrame().triangles;
  }
};

// As many boxes as pictures, taking turns, all over a canvas of 1920 by 1080.
void AddElements(DrawList& list, const std::shared_ptr<Texture>& texture) {
  for (int i = 0; i < 1500; ++i) {
    const float x = static_cast<float>(i % 50) * 38, y = static_cast<float>(i / 50) * 36;
    list.Box({.rect = {x, y, 36, 32}, .radius = 6, .fill = Color::Hex(0x222E37), .border = 1});
    list.Quad(texture, {x + 4, y + 4, 20, 20}, {0, 0, 1, 1}, WHITE);
  }
}

void PrepareCanvas(benchmark::State& state) {
  const auto texture = std::make_shared<Texture>(Picture(20, 20));
  DrawList list;
  CanvasGeometry geometry;
  for (auto _ : state) {
    list.Clear();
    AddElements(list, texture);
    geometry.Clear();
    geometry.AddFlat(list, 1);
    benchmark::DoNotOptimize(geometry.Vertices().data());
  }
}
BENCHMARK(PrepareCanvas)->Unit(benchmark::kMicrosecond);

void DrawCanvas(benchmark::State& state) {
  Stage stage(static_cast<int>(state.range(0)));
  const auto texture = std::make_shared<Texture>(Picture(20, 20));
  DrawList list;
  stage.Run(state, [&] {
    list.Clear();
    AddElements(list, texture);
    stage.renderer.Draw(list, static_cast<float>(state.range(0)) / 1920);
  });
}
BENCHMARK(DrawCanvas)->Arg(64)->Arg(1920)->Unit(benchmark::kMillisecond);

void DrawRoads(benchmark::State& state) {
  Stage stage(static_cast<int>(state.range(0)));
  const auto roads = std::make_shared<LineMesh>();
  for (int road = 0; road < 500; ++road) {
    std::vector<Vector3> points;
    for (int i = 0; i <= 20; ++i) {
      const float x = static_cast<float>(road % 25) * 4 - 50, z = static_cast<float>(road / 25) * 3 - 30;
      points.push_back({x + i * 0.2f, 0, z + std::sin(i * 0.5f + road)});
    }
    roads->Add(points, {.units = 0.1f, .pixels = 1});
  }
  RenderQueue queue;
  queue.Add({}, roads, LineStyle{.casing = 1});
  stage.Run(state, [&] { stage.renderer.Draw(queue, stage.camera); });
}
BENCHMARK(DrawRoads)->Arg(64)->Arg(1920)->Unit(benchmark::kMillisecond);

void DrawSprites(benchmark::State& state) {
  Stage stage(64);
  RenderQueue queue;
  stage.Run(state, [&] {
    queue.Clear();
    for (int i = 0; i < 10000; ++i) {
      const Vector3 place{static_cast<float>(i % 100) - 50, 0, static_cast<float>(i / 100) - 50};
      queue.Add({.transform = Matrix4::Transform(place, Quaternion::Euler({90, 0, 0}), {1, 1, 1})}, Sprite{});
    }
    stage.renderer.Draw(queue, stage.camera);
  });
}
BENCHMARK(DrawSprites)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace engine
