#include "engine/jobs/jobs.h"

#include <SDL2/SDL_thread.h>

#include <algorithm>

#include "engine/base/guarded.h"

namespace engine {
namespace {

// Servers that don't answer hold a thread each.
constexpr size_t MAX_WAITING = 32;

Jobs* current = nullptr;

}  // namespace

Jobs::Jobs(unsigned computing)
    : computing_(computing ? computing : std::max(2u, std::thread::hardware_concurrency()) - 1),
      waiting_(MAX_WAITING),
      previous_(std::exchange(current, this)) {}

Jobs::~Jobs() {
  closing_.request_stop();
  // With the lock taken once, every thread has either seen the request or waits for a wake-up.
  { const std::lock_guard lock(mutex_); }
  computing_.wake.notify_all();
  waiting_.wake.notify_all();
  for (std::thread& thread : threads_) thread.join();
  DeliverResults();
  if (current == this) current = previous_;
}

Jobs& Jobs::Current() { return *current; }

bool Jobs::Exist() { return current; }

void Jobs::Add(std::unique_ptr<Task> task, JobKind kind) {
  Lane& lane = kind == JobKind::COMPUTING ? computing_ : waiting_;
  const std::lock_guard lock(mutex_);
  if (lane.queue.size() >= lane.idle && lane.threads < lane.limit) {
    threads_.emplace_back([this, &lane] { RunLane(lane); });
    ++lane.threads;
  }
  lane.queue.push_back(std::move(task));
  ++underWay_;
  lane.wake.notify_one();
}

void Jobs::RunLane(Lane& lane) {
  std::unique_lock lock(mutex_);
  while (true) {
    ++lane.idle;
    lane.wake.wait(lock, [&] { return !lane.queue.empty() || closing_.stop_requested(); });
    --lane.idle;
    if (lane.queue.empty()) return SDL_TLSCleanup();  // SDL keeps the text of its last error for each thread
    auto task = std::move(lane.queue.front());
    lane.queue.pop_front();
    lock.unlock();
    RunTask(*task);
    lock.lock();
    // Those not wanted go back too: what they hold may belong to the main thread.
    results_.push_back(std::move(task));
    ended_.notify_one();
  }
}

void Jobs::RunTask(Task& task) {
  if (!IsWanted(task)) return;
  const std::stop_callback close(closing_.get_token(), [&] {
    if (task.job) task.job->stop.request_stop();
  });
  task.Run();
}

bool Jobs::IsWanted(const Task& task) const {
  return !task.job || !(closing_.stop_requested() || task.job->stop.stop_requested());
}

void Jobs::Deliver(Task& task) {
  if (!IsWanted(task)) return;
  if (task.job) task.job->ended = true;
  Guarded([&] { task.Deliver(); });
}

void Jobs::DeliverResults() {
  std::unique_lock lock(mutex_);
  // What ends meanwhile waits for the next call, or a chain of quick jobs would hold up the frame.
  for (size_t left = results_.size(); left > 0 && !results_.empty(); --left) {
    auto task = std::move(results_.front());
    results_.pop_front();
    --underWay_;
    lock.unlock();
    Deliver(*task);
    task.reset();
    lock.lock();
  }
}

void Jobs::WaitForAll() {
  while (true) {
    DeliverResults();
    std::unique_lock lock(mutex_);
    if (!underWay_) return;
    ended_.wait(lock, [&] { return !results_.empty(); });
  }
}

}  // namespace engine
