#include "engine/base/chance.h"

#include <utility>

namespace engine {

float RandomSource::Value() { return static_cast<float>(Next() / 4294967295.0); }

double RandomSource::NextDouble() { return Next() / 4294967296.0; }

int RandomSource::Below(int count) {
  if (count < 1) return 0;
  return static_cast<int>((static_cast<uint64_t>(Next()) * static_cast<uint64_t>(count)) >> 32);
}

SeededRandom::SeededRandom(uint64_t seed) : state_(seed + 0x9E3779B97F4A7C15u) { Next(); }

uint32_t SeededRandom::Next() {
  // A 64-bit congruential step, its high bits turned by its highest.
  const uint64_t old = state_;
  state_ = old * 6364136223846793005u + 1442695040888963407u;
  const uint32_t mixed = static_cast<uint32_t>(((old >> 18) ^ old) >> 27);
  const uint32_t turn = static_cast<uint32_t>(old >> 59);
  return (mixed >> turn) | (mixed << ((32 - turn) & 31));
}

namespace {
std::shared_ptr<RandomSource>& Current() {
  static std::shared_ptr<RandomSource> source = std::make_shared<SeededRandom>();
  return source;
}
}  // namespace

RandomSource& Chance() { return *Current(); }

std::shared_ptr<RandomSource> SetChance(std::shared_ptr<RandomSource> source) {
  return std::exchange(Current(), std::move(source));
}

float RandomRange(float from, float to) { return from + (to - from) * Chance().Value(); }

int RandomRange(int from, int to) {
  const int64_t count = static_cast<int64_t>(to) - from;
  if (count < 1) return from;
  if (count <= INT32_MAX) return from + Chance().Below(static_cast<int>(count));
  return static_cast<int>(from + static_cast<int64_t>(Chance().NextDouble() * static_cast<double>(count)));
}

Vector2 RandomInsideUnitCircle() {
  const float angle = RandomRange(0.0f, 2 * PI);
  return Vector2{std::cos(angle), std::sin(angle)} * std::sqrt(Chance().Value());
}

}  // namespace engine
