/*
 * Lowers the innermost allowance by each count, stopping at zero because size_t would wrap, and
 * throws there.
 */
#include "script/scriptmeter.h"

#include <algorithm>

#include "script/scripterror.h"

namespace corvantis {

ScriptMeter::ScriptMeter(size_t* left) {
  if (left || !left_) left_ = left ? left : &own_;
}

void ScriptMeter::Count(size_t bytes) {
  if (!left_) return;
  *left_ -= std::min(bytes, *left_);
  if (*left_ == 0) throw ScriptError("Its scripts do too much");
}

}  // namespace corvantis
