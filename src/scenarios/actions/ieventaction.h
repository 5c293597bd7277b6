#pragma once
#include <functional>

#include "core/update/routineresponse.h"
#include "engine/base/ref.h"
#include "engine/base/routine.h"

namespace corvantis {

class Incident;

// Where an action leaves its incident. Later actions take a copy, which fills when the first does.
using IncidentSlot = RoutineResponse<engine::Ref<Incident>>;

// What an event's queue waits for before an action: game seconds, a condition, or just the next frame.
class ActionDelay {
 public:
  ActionDelay(float seconds = 0) : seconds_(seconds) {}
  static ActionDelay Until(std::function<bool()> condition);

  engine::Routine Wait() const;

 private:
  float seconds_;
  std::function<bool()> condition_;
};

// One step of a scenario event. Its routine ends when the event is stopped.
class IEventAction {
 public:
  explicit IEventAction(bool waitForFinish = false) : waitForFinish(waitForFinish) {}
  virtual ~IEventAction() = default;

  ActionDelay delayBeforeExecution;
  bool waitForFinish;  // the queue goes on only when it has ended

  virtual engine::Routine Execute() = 0;
  virtual int GetCallCount() const { return 0; }
};

}  // namespace corvantis
