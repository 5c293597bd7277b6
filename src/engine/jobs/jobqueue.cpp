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

void JobQueue::Add(std::function<void()> work, std::function<void(bool)> ended) {
  const auto succeeded = std::make_shared<bool>(false);
  {
    const std::lock_guard lock(waiting_->access);
    waiting_->pieces.push_back([work = std::move(work), succeeded] { work(), *succeeded = true; });
  }
  const auto tell = [ended = std::move(ended), succeeded] {
    if (ended) ended(*succeeded);
  };
  if (Jobs::Exist()) return Jobs::Current().PostThen([waiting = waiting_] { waiting->RunAll(); }, tell);
  Finish();
  tell();
}

void JobQueue::Finish() { waiting_->RunAll(); }

}  // namespace engine
