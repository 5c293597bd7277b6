// Work that goes on over many frames, written as one function:
//   Routine CallWindow::Ring() { co_await Seconds(2); while (!answered) co_await NextFrame(); co_await Locate(); }
// A routine runs at once up to its first wait, then one step a frame. One that awaits another goes on
// in the same step in which that one ends. Stopping it, or losing its owner, runs its destructors.
// Take parameters by value: references may not outlive the first wait.
#pragma once
#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

class Subscriber;

class [[nodiscard]] Routine {
 public:
  struct promise_type {
    std::coroutine_handle<promise_type> inner, outer;  // awaited by this one; awaiting this one
    std::function<bool()> ready;                       // the wait it stands in; none: the next step
    bool endOfFrame = false;                           // that step is the one after the frame was drawn
    std::exception_ptr failure;

    Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    struct End {
      bool await_ready() noexcept { return false; }
      std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> h) noexcept {
        auto outer = h.promise().outer;
        return outer ? std::coroutine_handle<>(outer) : std::noop_coroutine();
      }
      void await_resume() noexcept {}
    };
    End final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { failure = std::current_exception(); }
  };
  using Handle = std::coroutine_handle<promise_type>;

  Routine(Routine&& o) noexcept : h_(std::exchange(o.h_, {})) {}
  Routine& operator=(Routine&& o) noexcept {
    if (this != &o) {
      if (h_) h_.destroy();
      h_ = std::exchange(o.h_, {});
    }
    return *this;
  }
  ~Routine() {
    if (h_) h_.destroy();
  }

  bool Done() const { return !h_ || h_.done(); }
  // One step, into the innermost routine if that is not waiting any more. Throws what the routine threw.
  void Step(bool endOfFrame = false);

  // co_await of a routine: it runs at once, inside this step.
  auto operator co_await() && {
    struct Awaiter {
      Routine inner;
      Handle outer = {};
      bool await_ready() { return inner.Done(); }
      std::coroutine_handle<> await_suspend(Handle awaiting) {
        outer = awaiting;
        outer.promise().inner = inner.h_;
        inner.h_.promise().outer = outer;
        return inner.h_;
      }
      void await_resume() {
        if (outer) outer.promise().inner = {};
        if (inner.h_ && inner.h_.promise().failure) std::rethrow_exception(inner.h_.promise().failure);
      }
    };
    return Awaiter{std::move(*this)};
  }

 private:
  explicit Routine(Handle h) : h_(h) {}
  Handle h_;
};

struct Wait {
  std::function<bool()> ready;
  bool endOfFrame = false;
  bool await_ready() { return false; }
  void await_suspend(Routine::Handle h) {
    h.promise().ready = std::move(ready);
    h.promise().endOfFrame = endOfFrame;
  }
  void await_resume() {}
};
inline Wait NextFrame() { return {}; }
// After everything was updated and drawn.
inline Wait EndOfFrame() { return {nullptr, true}; }
// Asked once a frame, from the next one on.
inline Wait Until(std::function<bool()> condition) { return {std::move(condition)}; }
// Real time.
Wait Seconds(double seconds);

// Runs them side by side. The first that throws ends the others. None of them may wait for the end of the frame.
Routine All(std::vector<Routine> routines);

// Runs a routine to its end within this call; false when it wasn't done after so many steps.
bool RunToEnd(Routine routine, int maxSteps = 1'000'000);

// Runs routines, each for an owner; stopping from inside one of them is safe.
class Routines {
 public:
  using Id = uint64_t;

  // Its first step runs now. An owner that goes takes its routines along.
  Id Start(const Subscriber* owner, Routine routine);
  void Stop(Id id);
  void StopAll(const Subscriber* owner);
  void StopAll();
  bool Running(Id id) const;
  size_t Count() const { return entries_.size(); }

  // Those started from here to the next Update have had their step of this frame.
  void BeginFrame();
  // One step of each; with `endOfFrame` only of those that wait for it.
  void Update(bool endOfFrame = false);

 private:
  struct Entry {
    Id id;
    const Subscriber* owner;
    std::shared_ptr<bool> alive;
    Routine routine;
    bool stopped = false;
    bool IsOver() const { return stopped || (alive && !*alive); }
  };
  void Stop(Entry& entry);
  void Run(Entry& entry, bool endOfFrame);
  void Sweep();

  std::vector<std::unique_ptr<Entry>> entries_;
  std::unordered_map<const Subscriber*, int> owners_;  // how many each has: most who are asked to stop have none
  Id last_ = 0;
  Id firstOfFrame_ = 0;  // 0: no frame has begun
  int depth_ = 0;
  bool anyStopped_ = false;
};

}  // namespace engine
