#include "engine/animation/boundtrack.h"

#include <algorithm>
#include <cstring>

#include "engine/animation/animatorcontroller.h"
#include "engine/base/smoothstep.h"
#include "engine/base/value.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/layout/layouts.h"
#include "engine/ui/layout/layoutvalue.h"

namespace engine {
namespace {

// How many numbers a value of this type is; 0: it can't be moved, only set.
size_t NumberCount(const Type& type) {
  for (const Type* numbers : {&TypeOf<float>(), &TypeOf<Vector2>(), &TypeOf<Vector3>(), &TypeOf<Color>()})
    if (&type == numbers) return type.size / sizeof(float);
  return 0;
}

}  // namespace

// A single number stands in x.
struct BoundTrack::Place {
  std::string_view name;
  const Type& (*type)();
  Vector3 (*get)(const SceneObject& object);
  void (*set)(SceneObject& object, Vector3 value);
};

BoundTrack::BoundTrack(const Track& track, SceneObject& object) : track_(&track), object_(&object) {}

std::optional<BoundTrack> BoundTrack::Bind(const Track& track, SceneObject* object) {
  if (!object) return {};
  BoundTrack bound(track, *object);
  const bool found = track.member.find('.') == std::string::npos ? bound.FindPlace() : bound.FindMember();
  if (!found || !bound.ReadKeys()) return {};
  return bound;
}

bool BoundTrack::FindPlace() {
  static const Place PLACES[] = {
      {"scale", TypeOf<float>, [](const SceneObject& o) { return o.LocalScale(); },
       [](SceneObject& o, Vector3 v) {
         o.SetLocalScale(Vector3{1, 1, 1} * v.x);
       }},
      {"rotation", TypeOf<float>,
       [](const SceneObject& o) {
         return Vector3{o.LocalRotation().EulerAngles().z, 0, 0};
       },
       [](SceneObject& o, Vector3 v) { o.SetLocalRotation(Quaternion::AngleAxis(v.x, FORWARD)); }},
      {"position", TypeOf<Vector3>, [](const SceneObject& o) { return o.LocalPosition(); },
       [](SceneObject& o, Vector3 v) { o.SetLocalPosition(v); }},
      {"angles", TypeOf<Vector3>, [](const SceneObject& o) { return o.LocalRotation().EulerAngles(); },
       [](SceneObject& o, Vector3 v) { o.SetLocalRotation(Quaternion::Euler(v)); }},
  };
  const auto place = std::ranges::find(PLACES, track_->member, &Place::name);
  place_ = place == std::end(PLACES) ? nullptr : place;
  type_ = place_ ? &place_->type() : &TypeOf<bool>();
  return place_ || track_->member == "active";
}

// "Component.member", and on into described parts: "CameraView.lens.fieldOfView".
bool BoundTrack::FindMember() {
  std::string_view path = track_->member;
  const auto nextName = [&path] {
    const std::string_view name = path.substr(0, path.find('.'));
    path.remove_prefix(std::min(name.size() + 1, path.size()));
    return name;
  };
  const Type* wanted = Type::Find(nextName());
  for (const auto& component : object_->Components()) {
    auto [type, place] = TypeOf<Component>().exact(component.get());
    if (!wanted || !type || !type->Is(*wanted)) continue;
    do {
      const Member* member = type->FindMember(nextName());
      if (!member) return false;
      type = &member->type(), place = member->In(place);
    } while (!path.empty());
    component_ = component.get();
    type_ = type;
    offset_ = static_cast<size_t>(static_cast<char*>(place) - reinterpret_cast<char*>(component.get()));
    return true;
  }
  return false;
}

bool BoundTrack::ReadKeys() {
  if (!NumberCount(*type_)) return true;
  start_ = Read();
  return std::ranges::all_of(track_->keys, [this](const TrackKey& key) {
    Numbers& numbers = keys_.emplace_back(NumberCount(*type_));
    return ReadLayoutValue(Layouts::Current().GetStyles(), *type_, numbers.data(), key.value);
  });
}

void BoundTrack::Show(float time) const {
  if (!object_ || track_->keys.empty() || (offset_ && !component_)) return;
  if (NumberCount(*type_))
    Write(At(time));
  else
    ShowKey(time);
}

char* BoundTrack::Address() const { return reinterpret_cast<char*>(component_.Get()) + offset_; }

BoundTrack::Numbers BoundTrack::Read() const {
  Numbers numbers(NumberCount(*type_));
  const Vector3 own = place_ ? place_->get(*object_) : Vector3{};
  std::memcpy(numbers.data(), place_ ? static_cast<const void*>(&own) : Address(), type_->size);
  return numbers;
}

void BoundTrack::Write(const Numbers& values) const {
  if (place_) return place_->set(*object_, {values.front(), values[values.size() / 2], values.back()});
  if (std::memcmp(Address(), values.data(), type_->size) == 0) return;
  std::memcpy(Address(), values.data(), type_->size);
  component_->MembersChanged();
}

BoundTrack::Numbers BoundTrack::At(float time) const {
  const auto& keys = track_->keys;
  const auto next = static_cast<size_t>(std::ranges::upper_bound(keys, time, {}, &TrackKey::time) - keys.begin());
  if (next == keys.size()) return keys_.back();
  const Numbers& from = next ? keys_[next - 1] : start_;
  float fraction = InverseLerp(next ? keys[next - 1].time : 0, keys[next].time, time);
  if (keys[next].smooth) fraction = SmoothStep(fraction);
  Numbers between(from.size());
  for (size_t i = 0; i < from.size(); ++i) between[i] = Lerp(from[i], keys_[next][i], fraction);
  return between;
}

// What can only be set takes the last key that has come.
void BoundTrack::ShowKey(float time) const {
  const auto next = std::ranges::upper_bound(track_->keys, time, {}, &TrackKey::time);
  if (next == track_->keys.begin()) return;
  const std::string& value = std::prev(next)->value;
  if (!component_) return object_->SetActive(value == "true");
  if (track_->member.ends_with(".enabled")) return component_->SetEnabled(value == "true");
  ReadLayoutValue(Layouts::Current().GetStyles(), *type_, Address(), value);
  component_->MembersChanged();
}

bool CallDescribed(SceneObject& object, std::string_view function) {
  for (const auto& component : object.Components()) {
    const auto [type, start] = TypeOf<Component>().exact(component.get());
    if (const Function* found = type ? type->FindFunction(function) : nullptr) return found->call(start, {}), true;
  }
  return false;
}

}  // namespace engine
