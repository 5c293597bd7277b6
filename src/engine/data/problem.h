// What was wrong with data that was read or written. Each caller decides what it can live with.
#pragma once
#include <string>
#include <vector>

#include "engine/base/log.h"

namespace engine {

struct Problem {
  LogLevel level;  // ERROR: something was lost; WARNING: something was left aside
  std::string text;
  bool isUnknownMember = false;  // as files of other versions have them
};
using Problems = std::vector<Problem>;

bool HasErrors(const Problems& problems);
// One a line.
std::string ToText(const Problems& problems);
void Log(const Problems& problems);

// Logs the unknown members; any other problem throws std::invalid_argument.
void BearOnlyUnknownMembers(Problems problems);

}  // namespace engine
