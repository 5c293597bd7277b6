// Shows one state of its controller at a time. Its time is the clock's, so events come the same without a window.
#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/animatorcontroller.h"
#include "engine/animation/boundtrack.h"
#include "engine/scene/component.h"

namespace engine {

class Animator : public Component {
 public:
  static constexpr const char* typeName = "Animator";
  static void Describe(Members<Animator>& members);

  std::string controller;  // a file's name; read when the component is created
  void SetController(std::shared_ptr<const AnimatorController> made);

  // A name that the controller doesn't have is logged.
  void SetBool(std::string_view name, bool value) { Set(name, value); }
  void SetFloat(std::string_view name, float value) { Set(name, value); }
  void SetTrigger(std::string_view name) { Set(name, 1); }
  bool GetBool(std::string_view name) const { return Get(name) != 0; }
  float GetFloat(std::string_view name) const { return Get(name); }

  void Play(std::string_view state);
  // Jumps to the end of the state that the parameters lead to.
  void Finish();
  bool IsIn(std::string_view state) const { return state_ && state_->name == state; }
  const AnimatorState* State() const { return state_; }
  bool HasEnded() const { return !state_ || time_ >= state_->Length(); }

  Event<const std::string&> Happened;  // an animation event, by what it calls

  void Created() override;
  void Update() override;

 private:
  void Set(std::string_view name, float value);
  float Get(std::string_view name) const;
  bool Holds(std::string_view condition) const;
  const AnimatorTransition* FindWay() const;
  void Take(const AnimatorTransition& way);
  void Enter(const AnimatorState& state);
  void Advance(float seconds);
  void TakeWays();
  void Call(const std::string& function);

  std::shared_ptr<const AnimatorController> controller_;
  std::map<std::string, float, std::less<>> values_;
  const AnimatorState* state_ = nullptr;
  float time_ = 0;
  bool applied_ = false;  // its last moment is shown
  uint32_t entries_ = 0;  // into states: what it calls may play another, or the same again
  std::vector<BoundTrack> moving_;
};

}  // namespace engine
