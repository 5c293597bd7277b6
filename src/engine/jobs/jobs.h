// Work on other threads, whose results come back on the main thread:
//   loading_ = Jobs::Current().Run([file](std::stop_token) { return engine::ReadFile(file); },
//                                  [this](std::future<std::string> text) { Show(text.get()); });
// get() throws what the work threw. Work gets copies, never what the main thread holds.
#pragma once
#include <condition_variable>
#include <deque>
#include <future>
#include <memory>
#include <mutex>
#include <stop_token>
#include <thread>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/jobs/job.h"

namespace engine {

// COMPUTING keeps a processor busy, WAITING mostly waits for a disk or a server.
enum class JobKind { COMPUTING, WAITING };

// Its functions are for the main thread.
class Jobs {
 public:
  // How many threads compute at a time; 0: as many as the machine has beside the main thread.
  explicit Jobs(unsigned computing = 0);
  // Stops the jobs, ends what was posted and waits for both: long work has to look at its stop token.
  ~Jobs();
  Jobs(const Jobs&) = delete;
  Jobs& operator=(const Jobs&) = delete;
  static Jobs& Current();  // those made last
  static bool Exist();     // not in most tests

  // Work takes a std::stop_token; `done` takes the std::future of what it returns and is called by DeliverResults.
  template <class Work, class Done>
  [[nodiscard]] Job Run(Work work, Done done, JobKind kind = JobKind::COMPUTING);
  // Work that must be done though nobody waits for it, such as writing a file. A failure is logged.
  template <class Work>
  void Post(Work work, JobKind kind = JobKind::WAITING);
  // The same, and DeliverResults calls `then` after it, unless the jobs are closing.
  template <class Work, class Then>
  void PostThen(Work work, Then then, JobKind kind = JobKind::WAITING);

  // Hands over what has ended since, in the order in which it ended. The application calls it once a frame.
  void DeliverResults();
  // Delivers until nothing is under way, also what the deliveries start.
  void WaitForAll();

 private:
  struct Task {
    std::shared_ptr<Job::State> job;  // null when posted
    virtual ~Task() = default;
    virtual void Run() = 0;
    virtual void Deliver() = 0;
  };
  template <class Work, class Done>
  struct TaskOf;
  struct Lane {
    explicit Lane(size_t limit) : limit(limit) {}
    const size_t limit;
    size_t threads = 0, idle = 0;
    std::deque<std::unique_ptr<Task>> queue;
    std::condition_variable wake;
  };

  void Add(std::unique_ptr<Task> task, JobKind kind);
  void RunLane(Lane& lane);
  void RunTask(Task& task);
  void Deliver(Task& task);
  bool IsWanted(const Task& task) const;

  std::mutex mutex_;
  Lane computing_, waiting_;
  std::deque<std::unique_ptr<Task>> results_;
  std::condition_variable ended_;
  size_t underWay_ = 0;  // added and not delivered
  std::stop_source closing_;
  std::vector<std::thread> threads_;
  Jobs* previous_;
};

template <class Work, class Done>
struct Jobs::TaskOf : Task {
  using Result = std::invoke_result_t<Work&, std::stop_token>;
  std::packaged_task<Result(std::stop_token)> work;
  Done done;

  TaskOf(Work work, Done done) : work(std::move(work)), done(std::move(done)) {}
  void Run() override { work(job ? job->stop.get_token() : std::stop_token()); }
  void Deliver() override { done(work.get_future()); }
};

template <class Work, class Done>
Job Jobs::Run(Work work, Done done, JobKind kind) {
  auto task = std::make_unique<TaskOf<Work, Done>>(std::move(work), std::move(done));
  auto state = task->job = std::make_shared<Job::State>();
  Add(std::move(task), kind);
  return Job(std::move(state));
}

template <class Work>
void Jobs::Post(Work work, JobKind kind) {
  const auto nothing = [] {};
  PostThen(std::move(work), nothing, kind);
}

template <class Work, class Then>
void Jobs::PostThen(Work work, Then then, JobKind kind) {
  auto run = [work = std::move(work)](std::stop_token) mutable { work(); };
  auto done = [this, then = std::move(then)](std::future<void> result) {
    result.get();
    if (!closing_.stop_requested()) then();
  };
  Add(std::make_unique<TaskOf<decltype(run), decltype(done)>>(std::move(run), done), kind);
}

}  // namespace engine
