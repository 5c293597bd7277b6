#pragma once
#include <string_view>

namespace corvantis {

class CommonScriptFunctions {
 public:
  // Towards zero. Content that loses a fraction this way is named in the log.
  static int RoundWithWarning(float points, std::string_view name);
};

}  // namespace corvantis
