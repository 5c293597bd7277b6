// How a language writes numbers. Only for what the player reads: files, scripts and the log keep the point.
#pragma once
#include <span>
#include <string>
#include <string_view>

#include "engine/text/format.h"

namespace engine {

inline constexpr const char* MINUS = "−";  // as wide as a plus

struct NumberSigns {
  std::string point = ".", group = ",", minus = "-";

  // "de-DE". Those above for a language that is unknown.
  static NumberSigns Of(std::string_view language);
};

// The pattern's formats are written with a point and a comma all the same.
std::string FormatWith(std::string_view pattern, std::span<const FormatArgument> arguments, const NumberSigns& signs);

}  // namespace engine
