/*
 * Times the decoding of one film frame after another into the same picture.
 */
#include <benchmark/benchmark.h>

#include "engine/files/file.h"
#include "engine/graphics/picture.h"
#include "engine/video/film.h"
#include "support/datafolder.h"

namespace engine {
namespace {

void FilmFrame(benchmark::State& state) {
  Film film(ReadFile(DataFolder() / "Films/Opening_LandScape.ogv", engine::LARGEST_FILE));
  Picture picture(film.Size().x, film.Size().y);
  int frame = 0;
  // After the last frame the first comes again, so the jump back is measured too.
  for (auto _ : state) film.Decode(frame++ % film.Frames(), picture);
}
BENCHMARK(FilmFrame)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace engine
