#pragma once
#include <memory>
#include <vector>

#include "engine/base/members.h"

namespace corvantis {

// What a content script has put off to the end of a later duty. The script language derives the class that holds the
// expression and its context.
class ScriptedEvent {
 public:
  static constexpr const char* typeName = "ScriptedEvent";
  static void Describe(engine::Members<ScriptedEvent>& members);

  virtual ~ScriptedEvent() = default;
  virtual void Run() = 0;

  int DutyToHappen = 0;
};

// A level's queue at the end of a duty, when `dutyNumber` is already that of the coming one: runs what is due and keeps
// what is for later, and what the scripts put off meanwhile.
void ExecQueuedEvents(std::vector<std::shared_ptr<ScriptedEvent>>& eventQueue, int dutyNumber);

}  // namespace corvantis
