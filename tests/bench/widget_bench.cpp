/*
 * Times a frame of the user interface with a list of 1,000 rows, while it scrolls, while the
 * pointer moves over it and while nothing happens. The three benchmarks share LongList, which
 * writes a layout, builds it, copies its template row and then plays whole frames by hand.
 * Comparison with the idle case tells what scrolling or pointing adds.
 */
#include <benchmark/benchmark.h>

#include "engine/base/clock.h"
#include "engine/files/file.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"
#include "engine/text/fonts.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/scrollview.h"
#include "engine/ui/layout/layouts.h"
#include "support/datafolder.h"
#include "support/temporaryfolder.h"

namespace {

using namespace engine;

// 1,000 rows of 5 elements, of which a dozen are seen.
struct LongList {
  LongList() {
    std::filesystem::copy(DataFolder() / "layouts", folder.Path());
    WriteFile(folder / "test.xml",
              "<Canvas><ScrollView name='list' style='scrollView' left='0' top='0' width='376' height='700'>"
              "<Column name='content' left='0' right='0' top='0' add='ToggleGroup'>"
              "<Toggle name='row' template='true' style='row'><Box style='rowMark'/><Column style='rowTexts'>"
              "<Text style='name' text='Ringwache'/><Text style='detail' text='Going to incident'/></Column></Toggle>"
              "</Column></ScrollView></Canvas>");
    layouts = std::make_unique<Layouts>(folder.Path());
    canvas = layouts->Build("test");
    SceneObject& row = *canvas->Find("row");
    for (int i = 0; i < 1000; ++i) world.Copy(row, row.Parent()).SetActive(true);
    view = canvas->Find("list")->Get<ScrollView>();
    input.Add(Canvas::Surface());
    // The first layout of all rows happens here, before the timing starts.
    Frame();
  }
  // Input and updates may change elements, so layout follows them, and drawing needs the finished
  // layout.
  void Frame() {
    TheClock().Advance(1 / 60.0);
    input.Update();
    world.Update();
    Canvas::LayOutAll();
    benchmark::DoNotOptimize(canvas->Get<Canvas>()->Draw());
    world.EndFrame();
  }

  // Declared first and so destroyed last, after the objects that were given its path.
  TemporaryFolder folder;
  Fonts fonts{DataFolder() / "Fonts"};
  Input input;
  World world;
  std::unique_ptr<Layouts> layouts;
  SceneObject* canvas;
  ScrollView* view;
};

void ScrollLongList(benchmark::State& state) {
  LongList list;
  float offset = 0;
  for (auto _ : state) {
    // Moves by 25 a frame, so 1,600 frames lead to 40,000, and the next one jumps back to the top.
    list.view->SetOffset({0, offset = offset < 40000 ? offset + 25 : 0});
    list.Frame();
  }
}
BENCHMARK(ScrollLongList)->Unit(benchmark::kMicrosecond);

void PointAlongLongList(benchmark::State& state) {
  LongList list;
  float y = 0;
  for (auto _ : state) {
    // y goes from 9 to 693 and then to 0, so the height passed on falls from 1071 to 387 before it
    // returns to 1080.
    list.input.MoveMouse({100, 1080 - (y = y < 690 ? y + 9 : 0)});
    list.Frame();
  }
}
BENCHMARK(PointAlongLongList)->Unit(benchmark::kMicrosecond);

void LeaveLongListAlone(benchmark::State& state) {
  LongList list;
  for (auto _ : state) list.Frame();
}
BENCHMARK(LeaveLongListAlone)->Unit(benchmark::kMicrosecond);

}  // namespace
