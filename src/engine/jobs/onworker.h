// A routine's wait for work on another thread:
//   const std::string text = co_await OnWorker([file](std::stop_token) { return ReadFile(file); });
// It throws what the work threw, and stops the work when the routine ends first.
#pragma once
#include "engine/base/routine.h"
#include "engine/jobs/jobs.h"

namespace engine {

template <class Work>
class [[nodiscard]] OnWorker {
 public:
  explicit OnWorker(Work work, JobKind kind = JobKind::COMPUTING) : work_(std::move(work)), kind_(kind) {}

  bool await_ready() { return false; }
  void await_suspend(Routine::Handle routine) {
    job_ = Jobs::Current().Run(
        std::move(work_), [this](Result result) { result_ = std::move(result); }, kind_);
    routine.promise().ready = [this] { return result_.valid(); };
  }
  auto await_resume() { return result_.get(); }

 private:
  using Result = std::future<std::invoke_result_t<Work&, std::stop_token>>;
  Work work_;
  JobKind kind_;
  Result result_;
  Job job_;
};

}  // namespace engine
