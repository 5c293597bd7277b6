/*
 * Passes on one request at a time and runs its follow-up, either from End or at once when nothing
 * can be shown.
 */
#include "scenarios/screening.h"

#include <utility>

namespace corvantis {

void Screening::Play(const std::string& name, std::function<void()> afterEnd) {
  if (IsRunning() || name.empty() || !Requested.HasSubscribers()) {
    if (afterEnd) afterEnd();
    return;
  }
  // Set before the request goes out, because a listener may call End while still inside it.
  running_ = name;
  afterEnd_ = std::move(afterEnd);
  Requested(name);
}

void Screening::End() {
  running_.clear();
  // Emptied before the call, so that the follow-up can itself start the next Play.
  if (const auto afterEnd = std::exchange(afterEnd_, {})) afterEnd();
}

}  // namespace corvantis
