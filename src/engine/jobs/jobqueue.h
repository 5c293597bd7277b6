// Work that must be done in order, one piece at a time, while nobody waits for it: files that depend on each other.
#pragma once
#include <functional>
#include <memory>

namespace engine {

class JobQueue {
 public:
  JobQueue();

  // Returns at once; where there are no workers, after the work. A failure is logged.
  // `ended` hears on the main thread whether the work succeeded.
  void Add(std::function<void()> work, std::function<void(bool)> ended = {});
  // Returns when all that was added is done.
  void Finish();

 private:
  struct Waiting;

  std::shared_ptr<Waiting> waiting_;  // with the workers, which may outlive this
};

}  // namespace engine
