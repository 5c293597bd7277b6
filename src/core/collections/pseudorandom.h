// A small generator for layouts that must come out the same every time for the same map object.
#pragma once
#include <cstdint>

namespace corvantis {

// The minimal standard generator of Park and Miller.
class PseudoRandom {
 public:
  explicit PseudoRandom(int64_t seed) : _seed(seed % MODULUS) {
    if (_seed < 1) _seed += MODULUS - 1;
    if (_seed < 1) _seed = 1;  // 0 would give nothing but 0
  }

  int64_t next() { return _seed = _seed * 16807 % MODULUS; }
  // In [0, 1).
  float nextFloat() {
    constexpr float BELOW_ONE = 0x1.fffffep-1f;
    const float fraction = static_cast<float>(next() - 1) * 0x1p-31f;
    return fraction < 1 ? fraction : BELOW_ONE;
  }
  // For whoever takes a stream of numbers: each call draws the next one from this generator.
  auto asFloatStream() {
    return [this] { return nextFloat(); };
  }

 private:
  static constexpr int64_t MODULUS = 2147483647;
  int64_t _seed;
};

}  // namespace corvantis
