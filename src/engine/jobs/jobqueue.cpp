#include "engine/jobs/jobqueue.h"

#include <deque>
#include <mutex>
#include <utility>

#include "engine/base/guarded.h"
#include "engine/jobs/jobs.h"

namespace engine {

struct JobQueue::Waiting {
  std::mutex running, access;
  std::deque<std::function<void()>> pieces;

  std::function<void()> Take() {
    const std::lock_guard lock(access);
    if (pieces.empty()) return nullptr;
    std::function<void()> first = std::move(pieces.front());
    pieces.pop_front();
    return first;
  }

  void RunAll() {
    const std::lock_guard one(running);
    while (const std::function<void()> work = Take()) Guarded(work);
  }
};

JobQueue::JobQueue() : waiting_(std::make_shared<Waiting>()) {}

void JobQueue::Add(std::function<void()> work) {
  {
    const std::lock_guard lock(waiting_->access);
    waiting_->pieces.push_back(std::move(work));
  }
  if (Jobs::Exist())
    Jobs::Current().Post([waiting = waiting_] { waiting->RunAll(); });
  else
    Finish();
}

void JobQueue::Finish() { waiting_->RunAll(); }

}  // namespace engine
