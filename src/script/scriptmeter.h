#pragma once
#include <cstddef>

namespace corvantis {

// Scripts come from mods and saves too, so all that they do counts, in bytes, and has an end. Those of an incident or a
// call draw on one allowance; any other script has its own, and shares it with those that it runs.
class ScriptMeter {
 public:
  static constexpr size_t ALLOWANCE = 200'000;

  // While it lives, scripts draw on what is left here, or without that on what is left to the script that runs them.
  explicit ScriptMeter(size_t* left = nullptr);
  ~ScriptMeter() { left_ = outer_; }
  ScriptMeter(const ScriptMeter&) = delete;
  ScriptMeter& operator=(const ScriptMeter&) = delete;

  // Throws ScriptError once nothing is left. For functions that make more than they return; where no script runs,
  // nothing counts.
  static void Count(size_t bytes);

 private:
  size_t own_ = ALLOWANCE;
  size_t* const outer_ = left_;
  static inline size_t* left_ = nullptr;
};

}  // namespace corvantis
