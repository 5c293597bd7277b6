// What an animator can show: parameters, states with what they move, and the ways between them.
// One file each in data/animations:
//
//   <animator>
//     <parameter name="IsShown" type="BOOL"/>
//     <state name="Hidden">
//       <track member="CanvasGroup.alpha"><key time="0.18" value="0"/></track>
//     </state>
//     <state name="Shown">
//       <track member="CanvasGroup.alpha"><key time="0.18" value="1"/></track>
//       <event time="0.18" call="ShownCompletely"/>
//     </state>
//     <transition from="Hidden" to="Shown" when="IsShown"/>
//     <transition from="Shown" to="Hidden" when="!IsShown"/>
//   </animator>
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/enumerators.h"
#include "engine/base/type.h"

namespace engine {

enum class ParameterType { BOOL, INT, FLOAT, TRIGGER };
ENUMERATORS(ParameterType, BOOL, INT, FLOAT, TRIGGER)

struct AnimatorParameter {
  static constexpr const char* typeName = "AnimatorParameter";
  static void Describe(Members<AnimatorParameter>& members);
  std::string name;
  ParameterType type = ParameterType::BOOL;
  float value = 0;  // at the start
};

struct TrackKey {
  static constexpr const char* typeName = "TrackKey";
  static void Describe(Members<TrackKey>& members);
  float time = 0;
  std::string value;   // as the member is written in a layout
  bool smooth = true;  // slow at both ends of the way to this key; else even
};

// Moves one described member. Before the first key it comes from where it stood when the state began.
struct Track {
  static constexpr const char* typeName = "Track";
  static void Describe(Members<Track>& members);
  std::string target;  // an object below the animator's; empty: its own
  // "Component.member", or the object's own "active", "position", "scale", "angles" (degrees around x, y and z) or
  // "rotation" (around z alone).
  std::string member;
  std::vector<TrackKey> keys;
};

struct AnimationEvent {
  static constexpr const char* typeName = "AnimationEvent";
  static void Describe(Members<AnimationEvent>& members);
  float time = 0;
  std::string call;  // a described function without parameters of a component beside the animator
};

struct AnimatorState {
  static constexpr const char* typeName = "AnimatorState";
  static void Describe(Members<AnimatorState>& members);
  std::string name;
  bool loop = false;
  float speed = 1;
  float length = 0;  // 0: up to its last key or event
  std::vector<Track> tracks;
  std::vector<AnimationEvent> events;

  float Length() const;
};

struct AnimatorTransition {
  static constexpr const char* typeName = "AnimatorTransition";
  static void Describe(Members<AnimatorTransition>& members);
  std::string from;  // empty: any other state
  std::string to;
  // All must hold, with blanks between them: IsShown !IsShown count>2 speed<0.5 state=1 state!=1. A trigger counts
  // as used up when the way is taken.
  std::string when;
  bool atEnd = false;  // only after the state has run its length once
};

struct AnimatorController {
  static constexpr const char* typeName = "animator";
  static void Describe(Members<AnimatorController>& members);

  std::vector<AnimatorParameter> parameters;
  std::vector<AnimatorState> states;  // the first is the start
  std::vector<AnimatorTransition> transitions;

  const AnimatorState* FindState(std::string_view name) const;
  // From data/animations, read once; an unreadable one is logged and null.
  static std::shared_ptr<const AnimatorController> Load(const std::string& name);
};

}  // namespace engine
