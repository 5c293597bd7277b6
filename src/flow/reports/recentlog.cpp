#include "flow/reports/recentlog.h"

#include "engine/scene/world.h"
#include "engine/text/format.h"

namespace corvantis {

void RecentLog::InitializeSingleton() {
  engine::World::Current().KeepAcrossScenes(Object());
  listener_ = engine::ListenToLog([this](const engine::LogMessage& message) { HandleLogThreaded(message); });
}

void RecentLog::HandleLogThreaded(const engine::LogMessage& message) {
  const std::lock_guard lock(mutex_);
  lines_.push_back(message);
  if (lines_.size() <= MOST_LINES) return;
  lines_.pop_front();
  ++dropped_;
}

std::deque<engine::LogMessage> RecentLog::Lines() const {
  const std::lock_guard lock(mutex_);
  auto lines = lines_;
  if (dropped_ > 0)
    lines.push_front(
        {engine::LogLevel::WARNING, engine::Format(" ... log entry buffer overflow - missed {0} logs ...", dropped_)});
  return lines;
}

}  // namespace corvantis
