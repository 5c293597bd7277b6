/*
 * Measures the making, fitting and drawing of text, from whole lists of labels to the formatting
 * of a few numbers. ChangingLabels makes each layout anew in the timed loop, while DrawLabels
 * prepares them before it, so the gap between the two shows what a kept layout saves.
 */
#include <benchmark/benchmark.h>

#include "engine/graphics/drawlist.h"
#include "engine/text/fonts.h"
#include "engine/text/format.h"
#include "engine/text/textlayout.h"
#include "support/datafolder.h"

namespace engine {
namespace {

Fonts& TestFonts() {
  // Loaded once, at the first call, and then shared by the benchmarks.
  static Fonts fonts(DataFolder() / "Fonts");
  return fonts;
}

// A list in which every row changes every frame: formatted, laid out and drawn anew.
void ChangingLabels(benchmark::State& state) {
  DrawList list;
  int frame = 0;
  for (auto _ : state) {
    list.Clear();
    ++frame;
    for (int row = 0; row < state.range(0); ++row) {
      // Rows are 7 seconds apart, so they differ within a frame too: row 5 of frame 100 has 135
      // seconds and shows 2:15 and 15.0 km.
      const int seconds = (frame + row * 7) % 3600;
      TextLayout label(
          TestFonts(),
          Format("{0:00} Löschzug Ost · {1}:{2:00} · {3:0.0} km", row, seconds / 60, seconds % 60, seconds / 9.0f),
          {.ellipsis = true});
      label.Fit({240, 20});
      label.Draw(list, {16, row * 20.0f});
    }
  }
  state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(ChangingLabels)->Arg(300)->Unit(benchmark::kMicrosecond);

// Labels that stay as they are.
void DrawLabels(benchmark::State& state) {
  std::vector<TextLayout> labels;
  for (int row = 0; row < state.range(0); ++row) {
    labels.emplace_back(TestFonts(), Format("{0} Going to incident", row), TextStyle());
    // Fitted once here, so the loop only draws.
    labels.back().Fit({240, 20});
  }
  DrawList list;
  for (auto _ : state) {
    list.Clear();
    for (size_t row = 0; row < labels.size(); ++row) labels[row].Draw(list, {16, row * 20.0f});
  }
  state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(DrawLabels)->Arg(3000)->Unit(benchmark::kMicrosecond);

// A call's transcript: 60 lines with tags, wrapped in a column.
void Transcript(benchmark::State& state) {
  std::string text;
  for (int i = 0; i < 60; ++i)
    text += Format("<color=#207EBB><b>- {0}</b></color> He fell down the cellar stairs, quickly!\n", i);
  for (auto _ : state) {
    // Made anew in each iteration, so reading the tags is timed along with the wrapping.
    TextLayout layout(TestFonts(), text, {.lineHeight = 20});
    layout.Fit({360, 0});
    benchmark::DoNotOptimize(layout.Size());
  }
}
BENCHMARK(Transcript)->Unit(benchmark::kMicrosecond);

void FormatNumbers(benchmark::State& state) {
  // Mixes a float, a double and an integer, each with another kind of format.
  for (auto _ : state) benchmark::DoNotOptimize(Format("{0:0.00} km, {1:P0}, {2}", 12.345f, 0.625, 17));
}
BENCHMARK(FormatNumbers);

}  // namespace
}  // namespace engine
