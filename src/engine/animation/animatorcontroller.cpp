#include "engine/animation/animatorcontroller.h"

#include <algorithm>
#include <map>

#include "engine/base/log.h"
#include "engine/data/xml.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "engine/files/names.h"

namespace engine {

void AnimatorParameter::Describe(Members<AnimatorParameter>& m) {
  m("name", &AnimatorParameter::name)("type", &AnimatorParameter::type)("value", &AnimatorParameter::value);
}

void TrackKey::Describe(Members<TrackKey>& m) {
  m("time", &TrackKey::time)("value", &TrackKey::value)("smooth", &TrackKey::smooth);
}

void Track::Describe(Members<Track>& m) {
  m("target", &Track::target)("member", &Track::member)("keys", &Track::keys).XmlFlat().XmlItem<TrackKey>("key");
}

void AnimationEvent::Describe(Members<AnimationEvent>& m) {
  m("time", &AnimationEvent::time)("call", &AnimationEvent::call);
}

void AnimatorState::Describe(Members<AnimatorState>& m) {
  m("name", &AnimatorState::name)("loop", &AnimatorState::loop)("speed", &AnimatorState::speed)("length",
                                                                                                &AnimatorState::length);
  m("tracks", &AnimatorState::tracks).XmlFlat().XmlItem<Track>("track");
  m("events", &AnimatorState::events).XmlFlat().XmlItem<AnimationEvent>("event");
}

void AnimatorTransition::Describe(Members<AnimatorTransition>& m) {
  m("from", &AnimatorTransition::from)("to", &AnimatorTransition::to)("when", &AnimatorTransition::when);
  m("atEnd", &AnimatorTransition::atEnd);
}

void AnimatorController::Describe(Members<AnimatorController>& m) {
  m("parameters", &AnimatorController::parameters).XmlFlat().XmlItem<AnimatorParameter>("parameter");
  m("states", &AnimatorController::states).XmlFlat().XmlItem<AnimatorState>("state");
  m("transitions", &AnimatorController::transitions).XmlFlat().XmlItem<AnimatorTransition>("transition");
}

float AnimatorState::Length() const {
  float end = length;
  if (end > 0) return end;
  for (const Track& track : tracks)
    if (!track.keys.empty()) end = std::max(end, track.keys.back().time);
  for (const AnimationEvent& event : events) end = std::max(end, event.time);
  return end;
}

const AnimatorState* AnimatorController::FindState(std::string_view wanted) const {
  const auto found = std::find_if(states.begin(), states.end(), [&](auto& state) { return state.name == wanted; });
  return found == states.end() ? nullptr : &*found;
}

std::shared_ptr<const AnimatorController> AnimatorController::Load(const std::string& name) {
  static std::map<std::filesystem::path, std::shared_ptr<const AnimatorController>> loaded;
  try {
    const std::filesystem::path file = PathBelow(GameFolders().data / "animations", {name + ".xml"});
    if (const auto known = loaded.find(file); known != loaded.end()) return known->second;
    XmlFile document(ReadFile(file), file.filename());
    const std::shared_ptr<const AnimatorController> controller = ReadXml<AnimatorController>(document);
    Log(document.problems);
    return loaded[file] = controller;
  } catch (const std::exception& failure) {
    LogError("The animation " + name + " can't be read: " + failure.what());
    return nullptr;
  }
}

}  // namespace engine
