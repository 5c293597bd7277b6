// The actions that hold an event's queue, and the one that ends it.
#pragma once
#include "scenarios/actions/ieventaction.h"

namespace corvantis {

class ScenarioEvent;

class WaitForSecondEventAction final : public IEventAction {
 public:
  explicit WaitForSecondEventAction(float gameSeconds) : IEventAction(true), timeToWait_(gameSeconds) {}
  engine::Routine Execute() override;

  std::function<void()> actionOnStart, actionOnEnd;

 private:
  float timeToWait_;
};

class WaitUntilEventAction : public IEventAction {
 public:
  explicit WaitUntilEventAction(std::function<bool()> predicate, std::function<void()> actionOnEnd = {})
      : IEventAction(true), predicate_(std::move(predicate)), actionOnEnd_(std::move(actionOnEnd)) {}
  engine::Routine Execute() override;

 private:
  std::function<bool()> predicate_;
  std::function<void()> actionOnEnd_;
};

class WaitWhileEventAction final : public IEventAction {
 public:
  // The other waiting actions pass true to the base; here the caller decides whether the queue
  // waits.
  explicit WaitWhileEventAction(std::function<bool()> predicate, bool waitForFinish = true)
      : IEventAction(waitForFinish), predicate_(std::move(predicate)) {}
  engine::Routine Execute() override;

 private:
  std::function<bool()> predicate_;
};

// Until the slot holds something: an incident, or an optional value.
template <class T>
class WaitForResponseObjectEventAction final : public WaitUntilEventAction {
 public:
  // The lambda has its own copy of the slot, so the writer must fill an object that the copies
  // share. A null pointer counts as empty: after a spawn that failed, the wait goes on. An
  // optional counts as filled even if its value is 0.
  explicit WaitForResponseObjectEventAction(RoutineResponse<T> slot)
      : WaitUntilEventAction([slot] { return static_cast<bool>(slot.responseObject); }) {}
};

class StopScenarioEventAction final : public IEventAction {
 public:
  // Kept by reference, so the event must outlive this action.
  explicit StopScenarioEventAction(ScenarioEvent& event) : event_(event) {}
  engine::Routine Execute() override;

 private:
  ScenarioEvent& event_;
};

}  // namespace corvantis
