// What was wrong with data that was read or written. Each caller decides what it can live with.
#pragma once
#include <string>
#include <vector>

#include "engine/base/log.h"

namespace engine {

struct Problem {
  LogLevel level;  // ERROR: something was lost; WARNING: something was left aside
  std::string text;
  bool isOfOtherVersion = false;  // an unknown member, or a list that has grown since
};
using Problems = std::vector<Problem>;

bool HasErrors(const Problems& problems);
// One a line.
std::string ToText(const Problems& problems);
void Log(const Problems& problems);

// Logs what files of other versions bring; any other problem throws std::invalid_argument.
void BearOtherVersions(Problems problems);

}  // namespace engine
