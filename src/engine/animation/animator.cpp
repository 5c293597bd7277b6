#include "engine/animation/animator.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/value.h"
#include "engine/scene/sceneobject.h"
#include "engine/text/words.h"

namespace engine {
namespace {

constexpr int MAX_WAYS_A_FRAME = 8;  // states that lead to each other at once must not hang the game

// "count>2": where the name ends, how it is compared, with what.
struct Comparison {
  std::string_view name, sign;
  float value = 0;
};

Comparison Split(std::string_view condition) {
  const size_t at = condition.find_first_of("<>=!", 1);
  if (at == std::string_view::npos) return {condition, {}, 0};
  const size_t signLength = condition[at] == '!' ? 2 : 1;
  Comparison comparison{condition.substr(0, at), condition.substr(at, signLength)};
  FromText(TypeOf<float>(), &comparison.value, condition.substr(std::min(at + signLength, condition.size())));
  return comparison;
}

}  // namespace

void Animator::Describe(Members<Animator>& m) { m.Base<Component>()("controller", &Animator::controller); }
REGISTER_TYPE(Animator);

void Animator::Created() {
  if (!controller_ && !controller.empty()) SetController(AnimatorController::Load(controller));
}

void Animator::SetController(std::shared_ptr<const AnimatorController> made) {
  controller_ = std::move(made);
  values_.clear();
  state_ = nullptr;
  if (!controller_) return;
  for (const AnimatorParameter& parameter : controller_->parameters) values_[parameter.name] = parameter.value;
  if (!controller_->states.empty()) Enter(controller_->states.front());
}

void Animator::Set(std::string_view name, float value) {
  Created();  // its object may not have been active yet
  const auto known = values_.find(name);
  if (known != values_.end())
    known->second = value;
  else if (controller_)
    LogWarning("The animation of " + Object().name + " has no parameter " + std::string(name));
}

float Animator::Get(std::string_view name) const {
  const auto known = values_.find(name);
  return known == values_.end() ? 0 : known->second;
}

bool Animator::Holds(std::string_view condition) const {
  if (condition.starts_with('!')) return Get(condition.substr(1)) == 0;
  const Comparison comparison = Split(condition);
  const float value = Get(comparison.name);
  if (comparison.sign.empty()) return value != 0;
  if (comparison.sign == "<") return value < comparison.value;
  if (comparison.sign == ">") return value > comparison.value;
  return (value == comparison.value) == (comparison.sign == "=");
}

const AnimatorTransition* Animator::FindWay() const {
  for (const AnimatorTransition& way : controller_->transitions) {
    if (way.from.empty() ? way.to == state_->name : way.from != state_->name) continue;
    if (way.atEnd && !HasEnded()) continue;
    const auto conditions = SplitWords(way.when);
    if (conditions.empty() && !way.atEnd) continue;
    if (std::all_of(conditions.begin(), conditions.end(), [&](auto condition) { return Holds(condition); }))
      return &way;
  }
  return nullptr;
}

void Animator::Take(const AnimatorTransition& way) {
  for (const std::string_view condition : SplitWords(way.when))
    for (const AnimatorParameter& parameter : controller_->parameters)
      if (parameter.type == ParameterType::TRIGGER && parameter.name == condition) values_[parameter.name] = 0;
  Play(way.to);
}

void Animator::Play(std::string_view name) {
  Created();
  const AnimatorState* state = controller_ ? controller_->FindState(name) : nullptr;
  if (state)
    Enter(*state);
  else
    LogError("The animation of " + Object().name + " has no state " + std::string(name));
}

void Animator::Enter(const AnimatorState& state) {
  state_ = &state;
  ++entries_;
  time_ = 0;
  applied_ = false;
  moving_.clear();
  for (const Track& track : state.tracks) {
    if (auto bound = BoundTrack::Bind(track, track.target.empty() ? &Object() : Object().Find(track.target)))
      moving_.push_back(std::move(*bound));
    else
      LogError("The animation of " + Object().name + " can't move " + track.target + " " + track.member);
  }
}

void Animator::Advance(float seconds) {
  const AnimatorState* state = state_;
  const uint32_t entry = entries_;
  const float length = state->Length(), before = time_;
  time_ += seconds * state->speed;
  const bool wraps = state->loop && length > 0;
  const float shown = wraps ? std::fmod(time_, length) : std::min(time_, length);
  for (const BoundTrack& track : moving_) {
    track.Show(shown);
    if (entries_ != entry) return;
  }
  // Each event once for every time its moment passes; the start counts as passed by the first step.
  const int rounds = wraps ? static_cast<int>(time_ / length) : 0;
  for (int round = wraps ? static_cast<int>(before / length) : 0; round <= rounds; ++round)
    for (const AnimationEvent& event : state->events) {
      const float moment = event.time + static_cast<float>(round) * length;
      const bool isFirst = !applied_ && moment == 0;
      if ((moment > before || isFirst) && moment <= time_) Call(event.call);
      if (entries_ != entry) return;
    }
  applied_ = true;
}

void Animator::Call(const std::string& function) {
  CallDescribed(Object(), function);
  Happened(function);
}

void Animator::TakeWays() {
  for (int ways = 0; ways < MAX_WAYS_A_FRAME; ++ways) {
    const AnimatorTransition* way = FindWay();
    if (!way) break;
    Take(*way);
  }
}

void Animator::Update() {
  if (!state_) return;
  TakeWays();
  if (!HasEnded() || state_->loop || !applied_) Advance(TheClock().FrameTime());
}

void Animator::Finish() {
  if (!state_) return;
  TakeWays();
  if (!state_->loop && !HasEnded()) Advance((state_->Length() - time_) / std::max(state_->speed, 0.01f));
}

}  // namespace engine
