#pragma once
#include <string>
#include <vector>

#include "core/device/devicememory.h"
#include "engine/base/clock.h"
#include "engine/scene/component.h"

namespace corvantis {

struct DutyResult;

// Tells the log and the analytics how each duty ran: frame rates, route searches, the heap, and its outcome.
class DutyAnalytics final : public engine::Component {
 private:
  struct Counter {
    const char* name;
    double value;
    bool isSent = true;  // otherwise only logged
  };
  void Created() override;
  void DebugLogsOnStartDuty();
  std::vector<Counter> Counters() const;
  static void LogOptions();
  void SendAnalytics();
  void SendEndDutyStats(const DutyResult& result);

  static inline int gamesLoaded_ = 0;  // in this run
  static inline engine::DateTime firstGameLoaded_;

  double dutyStartTime_ = 0;
  HeapSize heapOnStartDuty_;
};

}  // namespace corvantis
