// A job under way, held by whoever waits for its result. Dropping it stops the job.
#pragma once
#include <memory>
#include <stop_token>
#include <utility>

namespace engine {

class Job {
 public:
  Job() = default;
  Job(Job&&) noexcept = default;
  Job& operator=(Job&& other) noexcept {
    Job(std::move(other)).state_.swap(state_);
    return *this;
  }
  ~Job() { Stop(); }

  // Until its result is handed over.
  bool IsRunning() const { return state_ && !state_->ended; }
  // Its result will not be handed over any more.
  void Stop() {
    if (const auto state = std::exchange(state_, nullptr)) state->stop.request_stop();
  }

 private:
  friend class Jobs;
  struct State {
    std::stop_source stop;
    bool ended = false;  // for the main thread alone
  };
  explicit Job(std::shared_ptr<State> state) : state_(std::move(state)) {}

  std::shared_ptr<State> state_;
};

}  // namespace engine
