#include "engine/animation/animator.h"

#include <algorithm>
#include <cstring>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/value.h"
#include "engine/scene/sceneobject.h"
#include "engine/text/words.h"
#include "engine/ui/layouts.h"
#include "engine/ui/layoutvalue.h"

namespace engine {
namespace {

constexpr int MAX_WAYS_A_FRAME = 8;  // states that lead to each other at once must not hang the game

// How many numbers a value of this type is; 0: it can't be moved, only set.
size_t NumberCount(const Type& type) {
  for (const Type* numbers : {&TypeOf<float>(), &TypeOf<Vector2>(), &TypeOf<Vector3>(), &TypeOf<Color>()})
    if (&type == numbers) return type.size / sizeof(float);
  return 0;
}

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
    Moving moving{&track};
    if (Bind(track, moving))
      moving_.push_back(std::move(moving));
    else
      LogError("The animation of " + Object().name + " can't move " + track.target + " " + track.member);
  }
}

bool Animator::Bind(const Track& track, Moving& moving) const {
  moving.object = track.target.empty() ? &Object() : Object().Find(track.target);
  if (!moving.object) return false;
  const size_t dot = track.member.find('.');
  if (dot == std::string::npos) {
    moving.type = track.member == "active" ? &TypeOf<bool>() : &TypeOf<float>();
    if (track.member != "active" && track.member != "scale" && track.member != "rotation") return false;
  } else {
    const Type* wanted = Type::Find(std::string_view(track.member).substr(0, dot));
    for (const auto& component : moving.object->Components()) {
      const auto [type, start] = TypeOf<Component>().exact(component.get());
      if (!wanted || !type || !type->Is(*wanted)) continue;
      const Member* member = type->FindMember(std::string_view(track.member).substr(dot + 1));
      if (!member) return false;
      moving.component = component.get();
      moving.type = &member->type();
      moving.offset =
          static_cast<size_t>(static_cast<char*>(member->In(start)) - reinterpret_cast<char*>(component.get()));
      break;
    }
    if (!moving.component) return false;
  }
  if (!NumberCount(*moving.type)) return true;
  moving.start = Read(moving);
  for (const TrackKey& key : track.keys) {
    std::vector<float>& numbers = moving.keys.emplace_back(NumberCount(*moving.type));
    if (!ReadLayoutValue(Layouts::Current().GetStyles(), *moving.type, numbers.data(), key.value)) return false;
  }
  return true;
}

std::vector<float> Animator::Read(const Moving& moving) {
  if (!moving.component) {
    SceneObject& object = *moving.object;
    return {moving.track->member == "scale" ? object.LocalScale().x : object.LocalRotation().EulerAngles().z};
  }
  std::vector<float> numbers(NumberCount(*moving.type));
  const char* place = reinterpret_cast<const char*>(moving.component.Get()) + moving.offset;
  std::memcpy(numbers.data(), place, numbers.size() * sizeof(float));
  return numbers;
}

void Animator::Write(const Moving& moving, const std::vector<float>& values) {
  if (!moving.component) {
    if (moving.track->member == "scale")
      moving.object->SetLocalScale({values[0], values[0], values[0]});
    else
      moving.object->SetLocalRotation(Quaternion::AngleAxis(values[0], FORWARD));
    return;
  }
  char* place = reinterpret_cast<char*>(moving.component.Get()) + moving.offset;
  if (std::memcmp(place, values.data(), values.size() * sizeof(float)) == 0) return;
  std::memcpy(place, values.data(), values.size() * sizeof(float));
  moving.component->MembersChanged();
}

std::vector<float> Animator::At(const Moving& moving, float time) {
  const auto& keys = moving.track->keys;
  size_t next = 0;
  while (next < keys.size() && keys[next].time <= time) ++next;
  if (next == keys.size()) return moving.keys.back();
  const std::vector<float>& from = next ? moving.keys[next - 1] : moving.start;
  const float fromTime = next ? keys[next - 1].time : 0;
  float fraction = InverseLerp(fromTime, keys[next].time, time);
  if (keys[next].smooth) fraction = fraction * fraction * (3 - 2 * fraction);
  std::vector<float> between(from.size());
  for (size_t i = 0; i < from.size(); ++i) between[i] = Lerp(from[i], moving.keys[next][i], fraction);
  return between;
}

// What can only be set takes the last key that has come.
void Animator::ShowKey(const Moving& moving, float time) {
  const auto& keys = moving.track->keys;
  const auto next = std::ranges::upper_bound(keys, time, {}, &TrackKey::time);
  if (next == keys.begin()) return;
  const std::string& value = std::prev(next)->value;
  if (!moving.component) return moving.object->SetActive(value == "true");
  if (moving.track->member.ends_with(".enabled")) return moving.component->SetEnabled(value == "true");
  ReadLayoutValue(Layouts::Current().GetStyles(), *moving.type,
                  reinterpret_cast<char*>(moving.component.Get()) + moving.offset, value);
  moving.component->MembersChanged();
}

void Animator::Advance(float seconds) {
  const AnimatorState* state = state_;
  const uint32_t entry = entries_;
  const float length = state->Length(), before = time_;
  time_ += seconds * state->speed;
  const bool wraps = state->loop && length > 0;
  const float shown = wraps ? std::fmod(time_, length) : std::min(time_, length);
  for (const Moving& moving : moving_) {
    if (!moving.object || moving.track->keys.empty() || (moving.component.Get() == nullptr && moving.offset)) continue;
    NumberCount(*moving.type) ? Write(moving, At(moving, shown)) : ShowKey(moving, shown);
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
  for (const auto& component : Object().Components()) {
    const auto [type, start] = TypeOf<Component>().exact(component.get());
    if (const Function* found = type ? type->FindFunction(function) : nullptr) {
      found->call(start, {});
      break;
    }
  }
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
