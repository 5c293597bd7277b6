#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/members.h"

namespace corvantis {

// Duties counted from the start of a story module: "0,2", or "*" for all.
struct DutyDays {
  static constexpr const char* typeName = "DutyDays";
  static void Describe(engine::Members<DutyDays>& members);

  // None where an entry is neither "*" nor a whole number, such as an empty one.
  static std::optional<DutyDays> Parse(std::string_view text);
  bool Contains(int offset) const;
  std::string GetString() const;

  std::vector<int> days;
  bool hasWildcard = false;
};

}  // namespace corvantis
