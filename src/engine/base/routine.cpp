/*
 * Drives coroutines one step at a time, alone or as a set that belongs to owners. Update walks the
 * entries in order of id and Run steps each one. What is stopped, fails or ends is at first only
 * marked, and Sweep destroys it once no step is under way. That delay lets a routine start or stop
 * others, or itself, from inside its own step.
 */
#include "engine/base/routine.h"

#include <cxxabi.h>

#include <cstdlib>

#include "engine/base/clock.h"
#include "engine/base/event.h"

namespace engine {

// Needs a routine that is not done. A failure in an awaited routine is rethrown in the one
// awaiting it, so only what the outermost lets through reaches the caller.
void Routine::Step(bool endOfFrame) {
  Handle at = h_;
  while (at.promise().inner) at = at.promise().inner;
  promise_type& promise = at.promise();
  if (promise.endOfFrame != endOfFrame) return;
  if (promise.ready && !promise.ready()) return;
  // Cleared before resuming, since the resumed code may set its next wait here.
  promise.ready = nullptr;
  promise.endOfFrame = false;
  at.resume();
  if (h_.done() && h_.promise().failure) std::rethrow_exception(h_.promise().failure);
}

Wait Seconds(double seconds) {
  return Until([until = TheClock().Time() + seconds] { return TheClock().Time() >= until; });
}

Routine All(std::vector<Routine> routines) {
  while (true) {
    for (Routine& routine : routines) routine.Step();
    std::erase_if(routines, [](const Routine& routine) { return routine.Done(); });
    if (routines.empty()) co_return;
    co_await NextFrame();
  }
}

bool RunToEnd(Routine routine, int maxSteps) {
  for (int step = 0; step < maxSteps && !routine.Done(); ++step) {
    routine.Step(false);
    if (!routine.Done()) routine.Step(true);
  }
  return routine.Done();
}

Routines::Id Routines::Start(const Subscriber* owner, Routine routine) {
  const Id id = ++last_;
  // Held by pointer, so that the entry stays put when its first step starts others and the vector
  // grows.
  entries_.push_back(std::make_unique<Entry>(Entry{id, owner, owner ? owner->Life() : nullptr, std::move(routine)}));
  ++owners_[owner];
  Run(*entries_.back(), false);
  Sweep();
  return id;
}

void Routines::Stop(Id id) {
  for (auto& entry : entries_)
    if (entry->id == id) Stop(*entry);
  Sweep();
}

void Routines::StopAll(const Subscriber* owner) {
  if (!owners_.contains(owner)) return;
  for (auto& entry : entries_)
    if (entry->owner == owner) Stop(*entry);
  Sweep();
}

void Routines::StopAll() {
  for (auto& entry : entries_) Stop(*entry);
  Sweep();
}

bool Routines::Running(Id id) const {
  return std::any_of(entries_.begin(), entries_.end(),
                     [&](auto& entry) { return entry->id == id && !entry->IsOver(); });
}

void Routines::BeginFrame() {
  if (!firstOfFrame_) firstOfFrame_ = last_ + 1;
}

void Routines::Update(bool endOfFrame) {
  // Ids only grow. With last_ at 5 in BeginFrame, 6 is the first fresh one and this pass steps 1
  // to 5. Otherwise only those started during the pass are left out.
  const Id fresh = firstOfFrame_ && !endOfFrame ? firstOfFrame_ : last_ + 1;  // those had their first step
  firstOfFrame_ = 0;
  ++depth_;
  for (size_t i = 0; i < entries_.size() && entries_[i]->id < fresh; ++i) Run(*entries_[i], endOfFrame);
  --depth_;
  Sweep();
}

void Routines::Stop(Entry& entry) { entry.stopped = anyStopped_ = true; }

void Routines::Run(Entry& entry, bool endOfFrame) {
  if (entry.IsOver()) return Stop(entry);
  ++depth_;
  try {
    entry.routine.Step(endOfFrame);
  } catch (const std::exception& failure) {
    Stop(entry);
    LogException(failure);
  }
  --depth_;
  if (entry.routine.Done()) Stop(entry);
}

void Routines::Sweep() {
  // While a step runs the flag stays set, so that the outermost call still sweeps.
  if (depth_ || !std::exchange(anyStopped_, false)) return;
  // Their destructors may start or stop others.
  std::vector<std::unique_ptr<Entry>> over;
  // They leave both tables first and die with `over` on return, when nested calls find the tables
  // in order.
  for (auto& entry : entries_)
    if (entry->IsOver()) over.push_back(std::move(entry));
  std::erase(entries_, nullptr);
  for (const auto& entry : over)
    if (--owners_[entry->owner] == 0) owners_.erase(entry->owner);
}

std::string ReadableName(const std::type_info& type) {
  int status = 0;
  const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                    std::free);
  return status == 0 ? name.get() : type.name();
}

}  // namespace engine
