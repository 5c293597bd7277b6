#pragma once
#include <deque>
#include <mutex>

#include "core/update/scenesingleton.h"
#include "engine/base/log.h"

namespace corvantis {

// The last lines that any thread has logged in this run, for bug reports.
class RecentLog final : public SceneSingleton<RecentLog> {
 public:
  static constexpr size_t MOST_LINES = 1000;

  // The oldest first. Where some were dropped, a line before them says how many.
  std::deque<engine::LogMessage> Lines() const;

 private:
  void InitializeSingleton() override;
  void HandleLogThreaded(const engine::LogMessage& message);

  mutable std::mutex mutex_;
  std::deque<engine::LogMessage> lines_;
  int64_t dropped_ = 0;
  engine::LogListener listener_;
};

}  // namespace corvantis
