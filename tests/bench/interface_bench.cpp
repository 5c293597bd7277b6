/*
 * Measures what the interface costs when it is built, laid out, drawn or changed in one place. The
 * benchmarks share the tree that Lists builds, and each makes its own. Those that time changes or
 * drawing run one frame first, so the first layout stays out of the time. After that, an iteration
 * changes one thing, or nothing, and runs the frame again, which shows how much work a small
 * change causes.
 */
#include <benchmark/benchmark.h>

#include "engine/graphics/drawlist.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/window.h"
#include "engine/scene/world.h"
#include "engine/text/fonts.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/box.h"
#include "engine/ui/graphics/line.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/layoutelement.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/screen.h"
#include "support/datafolder.h"

namespace {

using namespace engine;

// 3,000 elements: 10 lists of 60 rows, each a row with a box, a column and two texts.
struct Lists {
  static constexpr int LISTS = 10, ROWS = 60;

  template <class T>
  static T& Add(SceneObject& parent) {
    // Current must already be the world that holds the parent, so a World has to exist before the
    // first call.
    SceneObject& object = World::Current().Create("element", &parent);
    Rectangle::For(object);
    return object.Add<T>();
  }

  Lists() {
    Screen::Set({});
    SceneObject& top = world.Create("canvas");
    // The canvas stays inactive until the whole tree stands, so the elements aren't active while
    // they are still being put together.
    top.SetActive(false);
    canvas = &top.Add<Canvas>();
    Row& lists = Add<Row>(top);
    Rectangle& all = Rectangle::For(lists.Object());
    // Anchors at opposite corners stretch the lists over the whole canvas, so a new screen size
    // reaches them all.
    all.SetAnchors({0, 0}, {1, 1});
    lists.SetExpands(true);
    for (int i = 0; i < LISTS; ++i) {
      Column& list = Add<Column>(lists.Object());
      for (int j = 0; j < ROWS; ++j) AddRow(list.Object());
    }
    top.SetActive(true);
  }

  void AddRow(SceneObject& list) {
    Row& row = Add<Row>(list);
    row.SetSpacing(4);
    Rectangle::For(Add<Box>(row.Object()).Object()).SetSize({12, 12});
    Column& column = Add<Column>(row.Object());
    for (const char* words : {"Two cars collided", "Woldegker Straße"}) {
      Text& text = Add<Text>(column.Object());
      text.SetSize(8);
      text.SetText(words);
      // Two texts a row, in the order of building: texts[500] is the first text of row 250, which
      // is row 10 of list 4, both counted from 0.
      texts.push_back(&text);
    }
  }

  // Layout comes before drawing, so that the canvas draws with the new places and sizes.
  void Frame() {
    Canvas::LayOutAll();
    benchmark::DoNotOptimize(canvas->Draw());
  }

  // Members are destroyed in reverse order, so the fonts outlive the world and the texts in it.
  Fonts fonts{DataFolder() / "Fonts"};
  World world;
  // The world owns the canvas and the texts; these pointers are valid as long as it keeps them.
  Canvas* canvas;
  std::vector<Text*> texts;
};

void BuildInterface(benchmark::State& state) {
  for (auto _ : state) {
    Lists lists;
    Canvas::LayOutAll();
  }
}
BENCHMARK(BuildInterface)->Unit(benchmark::kMillisecond);

// Everything has another size.
void LayOutInterface(benchmark::State& state) {
  Lists lists;
  lists.Frame();
  int width = 1900;
  for (auto _ : state) {
    // Flipping the lowest bit gives 1901, 1900, 1901 and so on, so no iteration meets the size of
    // the one before.
    Screen::Set({.size = {width ^= 1, 1080}});
    Canvas::LayOutAll();
  }
}
BENCHMARK(LayOutInterface)->Unit(benchmark::kMicrosecond);

void DrawWholeInterface(benchmark::State& state) {
  Lists lists;
  lists.Frame();
  int width = 1900;
  for (auto _ : state) {
    Screen::Set({.size = {width ^= 1, 1080}});
    lists.Frame();
  }
}
BENCHMARK(DrawWholeInterface)->Unit(benchmark::kMicrosecond);

// Until the pixels can be read.
void DrawInterfaceOffScreen(benchmark::State& state) {
  Window window({.size = {1920, 1080}, .offscreen = true});
  Renderer renderer(window, 1);
  Lists lists;
  // The tree doesn't change in the loop, so its first layout is done here and the iterations spend
  // their time on drawing and reading back.
  lists.Frame();
  for (auto _ : state) {
    renderer.Redraw();
    renderer.Begin();
    renderer.Draw(lists.canvas->Draw(), lists.canvas->Scale());
    benchmark::DoNotOptimize(renderer.ReadScreen());
    renderer.Present();
  }
  state.counters["calls"] = renderer.LastFrame().calls;
}
BENCHMARK(DrawInterfaceOffScreen)->Unit(benchmark::kMillisecond)->UseRealTime();

void ChangeNothing(benchmark::State& state) {
  Lists lists;
  lists.Frame();
  for (auto _ : state) lists.Frame();
}
BENCHMARK(ChangeNothing)->Unit(benchmark::kMicrosecond);

void ChangeOneColor(benchmark::State& state) {
  Lists lists;
  lists.Frame();
  float red = 0;
  for (auto _ : state) {
    // Switches between 1 and 0, so the color differs from the last one each time.
    lists.texts[500]->SetColor({red = 1 - red, 0, 0});
    lists.Frame();
  }
}
BENCHMARK(ChangeOneColor)->Unit(benchmark::kMicrosecond);

void ChangeOneText(benchmark::State& state) {
  Lists lists;
  lists.Frame();
  int second = 0;
  for (auto _ : state) {
    // Counts 1 to 59, then 0, so two frames in a row never show the same text.
    lists.texts[500]->SetText(std::to_string(++second % 60));
    lists.Frame();
  }
}
BENCHMARK(ChangeOneText)->Unit(benchmark::kMicrosecond);

void MoveOneElement(benchmark::State& state) {
  Lists lists;
  Rectangle& marker = Rectangle::For(Lists::Add<Box>(lists.canvas->Object()).Object());
  marker.SetSize({20, 20});
  lists.Frame();
  float x = 0;
  for (auto _ : state) {
    // Moves between 1 and 0 without changing its size, while the lists stay as they are.
    marker.SetPosition({x = 1 - x, 0});
    lists.Frame();
  }
}
BENCHMARK(MoveOneElement)->Unit(benchmark::kMicrosecond);

}  // namespace
