#include "devtools/views/headbobanalyzer.h"

#include <algorithm>
#include <cmath>

#include "engine/app/application.h"
#include "engine/base/log.h"
#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/text/format.h"

namespace corvantis {
namespace {

using engine::Quaternion;
using engine::Vector3;

constexpr int FRAMES_PER_SECOND = 30;

// So that no angle jumps by a full turn.
float Unwound(float angle, float before) { return angle - 360 * std::round((angle - before) / 360); }

// What leads from the loop's first place to its last.
void RemoveDrift(std::vector<Vector3>& places, int length) {
  const Vector3 from = places[0], to = places[length - 1];
  for (size_t i = 0; i < places.size(); ++i)
    places[i] -= from + (to - from) * (static_cast<float>(i) / static_cast<float>(length - 1));
}

void BlendIntoNextLoop(std::vector<Vector3>& places, std::vector<Quaternion>& turns, int length, int blended) {
  for (int i = 0; i < blended; ++i) {
    const float later = 1 - static_cast<float>(i) / static_cast<float>(std::max(blended - 1, 1));
    places[i] = Lerp(places[i], places[i + length], later);
    turns[i] = Slerp(turns[i], turns[i + length], later);
  }
}

// Straight from the last key to this one.
void AddKey(engine::Curve& curve, float value) {
  const float time = static_cast<float>(curve.keys.size()) / FRAMES_PER_SECOND;
  const float slope = curve.keys.empty() ? 0 : (value - curve.keys.back().value) * FRAMES_PER_SECOND;
  if (!curve.keys.empty()) curve.keys.back().out = slope;
  curve.keys.push_back({time, value, slope, 0});
}

std::array<engine::Curve, 6> KeyFrames(const std::vector<Vector3>& places, const std::vector<Quaternion>& turns,
                                       int length) {
  std::array<engine::Curve, 6> curves;
  Vector3 angles = turns[0].EulerAngles();
  for (int i = 0; i < length; ++i) {
    const Vector3 next = turns[i].EulerAngles();
    angles = {Unwound(next.x, angles.x), Unwound(next.y, angles.y), Unwound(next.z, angles.z)};
    const float values[] = {places[i].x, places[i].y, places[i].z, angles.x, angles.y, angles.z};
    for (size_t member = 0; member < curves.size(); ++member) AddKey(curves[member], values[member]);
  }
  return curves;
}

}  // namespace

void HeadbobAnalyzer::Describe(engine::Members<HeadbobAnalyzer>& m) {
  using H = HeadbobAnalyzer;
  m.Base<Component>()("FramesToAnalyze", &H::FramesToAnalyze)("LoopingLength", &H::LoopingLength);
  m("BlendRangeRadius", &H::BlendRangeRadius)("TargetHeadCamera", &H::TargetHeadCamera);
  m("ExportFileName", &H::ExportFileName);
}
REGISTER_TYPE(HeadbobAnalyzer);

void HeadbobAnalyzer::Started() {
  if (LoopingLength < 2 || BlendRangeRadius < 1 || BlendRangeRadius > LoopingLength ||
      FramesToAnalyze < LoopingLength + BlendRangeRadius)
    throw std::invalid_argument("HeadbobAnalyzer needs more frames than the loop and its blending have");
  engine::Application::Current()->targetFrameRate = FRAMES_PER_SECOND;
}

void HeadbobAnalyzer::Update() {
  if (!TargetHeadCamera || std::ssize(Position_) == FramesToAnalyze + BlendRangeRadius) return;
  Position_.push_back(TargetHeadCamera->Position());
  Rotation_.push_back(TargetHeadCamera->Rotation());
  if (std::ssize(Position_) == FramesToAnalyze + BlendRangeRadius) MakeAnimation();
}

// The last of the recorded frames aren't used.
void HeadbobAnalyzer::MakeAnimation() {
  engine::Log(engine::Format("Analyzed {0}/{1} Frames", Position_.size(), Rotation_.size()));
  const int used = LoopingLength + BlendRangeRadius, first = FramesToAnalyze - used;
  std::vector places(Position_.begin() + first, Position_.begin() + first + used);
  std::vector turns(Rotation_.begin() + first, Rotation_.begin() + first + used);
  RemoveDrift(places, LoopingLength);
  BlendIntoNextLoop(places, turns, LoopingLength, BlendRangeRadius);
  loop = KeyFrames(places, turns, LoopingLength);
  engine::LogError("Cannot export animation since its not Editor mode");
}

}  // namespace corvantis
