/*
 * Times the inversion of a 4 by 4 matrix, each result being the next input.
 */
#include <benchmark/benchmark.h>

#include "engine/base/math.h"

namespace {

void InvertMatrix(benchmark::State& state) {
  engine::Matrix4 matrix = engine::Matrix4::Perspective(60, 1.5f, 1, 100);
  for (auto _ : state) benchmark::DoNotOptimize(matrix = matrix.Inverse());
}
BENCHMARK(InvertMatrix);

}  // namespace
