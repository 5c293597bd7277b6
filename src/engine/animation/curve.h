// A value over time or over a fraction, as smooth pieces between keys.
#pragma once
#include <vector>

#include "engine/base/type.h"

namespace engine {

struct CurveKey {
  static constexpr const char* typeName = "CurveKey";
  static void Describe(Members<CurveKey>& members);

  float time = 0, value = 0;
  float in = 0, out = 0;  // slopes before and after the key
};

class Curve {
 public:
  static constexpr const char* typeName = "Curve";
  static void Describe(Members<Curve>& members);

  Curve() = default;
  // In the order of time.
  Curve(std::initializer_list<CurveKey> keys) : keys(keys) {}
  static Curve Linear(float fromTime, float fromValue, float toTime, float toValue);
  static Curve EaseInOut(float fromTime, float fromValue, float toTime, float toValue);

  // Before the first key and after the last, their values; 0 without keys.
  float Evaluate(float time) const;
  float Length() const { return keys.empty() ? 0 : keys.back().time; }

  std::vector<CurveKey> keys;
};

}  // namespace engine
