#include "engine/animation/curve.h"

#include <algorithm>

namespace engine {

void CurveKey::Describe(Members<CurveKey>& m) {
  m("time", &CurveKey::time)("value", &CurveKey::value)("in", &CurveKey::in)("out", &CurveKey::out);
}

void Curve::Describe(Members<Curve>& m) { m("keys", &Curve::keys).XmlFlat().XmlItem<CurveKey>("key"); }

Curve Curve::Linear(float fromTime, float fromValue, float toTime, float toValue) {
  const float slope = toTime == fromTime ? 0 : (toValue - fromValue) / (toTime - fromTime);
  return {{fromTime, fromValue, slope, slope}, {toTime, toValue, slope, slope}};
}

Curve Curve::EaseInOut(float fromTime, float fromValue, float toTime, float toValue) {
  return {{fromTime, fromValue}, {toTime, toValue}};
}

float Curve::Evaluate(float time) const {
  const auto next =
      std::upper_bound(keys.begin(), keys.end(), time, [](float t, const CurveKey& key) { return t < key.time; });
  if (next == keys.begin()) return keys.empty() ? 0 : keys.front().value;
  const CurveKey& from = *std::prev(next);
  if (next == keys.end()) return from.value;
  // Hermite's form of the cubic with these ends and slopes.
  const float span = next->time - from.time;
  const float t = (time - from.time) / span, t2 = t * t, t3 = t2 * t;
  return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * span * from.out + (3 * t2 - 2 * t3) * next->value +
         (t3 - t2) * span * next->in;
}

}  // namespace engine
