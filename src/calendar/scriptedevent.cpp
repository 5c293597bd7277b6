/*
 * Takes the events that are due out of the queue, then runs those of exactly this duty in the
 * order they were queued. At duty 7 an event for 7 runs, one for 6 is dropped with a warning, and
 * one for 8 stays.
 */
#include "calendar/scriptedevent.h"

#include <algorithm>

#include "engine/base/guarded.h"
#include "engine/base/log.h"
#include "engine/base/type.h"
#include "engine/text/format.h"

namespace corvantis {

void ScriptedEvent::Describe(engine::Members<ScriptedEvent>& m) { m("DutyToHappen", &ScriptedEvent::DutyToHappen); }

void ExecQueuedEvents(std::vector<std::shared_ptr<ScriptedEvent>>& eventQueue, int dutyNumber) {
  std::erase(eventQueue, nullptr);  // those of a save whose class is gone
  const auto later = std::stable_partition(eventQueue.begin(), eventQueue.end(),
                                           [=](const auto& event) { return event->DutyToHappen <= dutyNumber; });
  // The due events leave the queue before the first of them runs: Run may add to that queue, which
  // would invalidate iterators into it.
  const std::vector<std::shared_ptr<ScriptedEvent>> due(eventQueue.begin(), later);
  eventQueue.erase(eventQueue.begin(), later);
  for (const auto& event : due) {
    if (event->DutyToHappen < dutyNumber) {
      engine::LogWarning(engine::Format("Skipping event because duty number too low (current:{0}, event:{1})",
                                        dutyNumber, event->DutyToHappen));
      continue;
    }
    engine::Guarded([&] { event->Run(); });
  }
}

}  // namespace corvantis
