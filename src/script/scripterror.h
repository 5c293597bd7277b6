#pragma once
#include <stdexcept>

#include "engine/text/format.h"

namespace corvantis {

// A script that can't be read, or can't run against its scope.
class ScriptError : public std::runtime_error {
 public:
  template <class... Arguments>
  explicit ScriptError(std::string_view pattern, const Arguments&... arguments)
      : std::runtime_error(engine::Format(pattern, arguments...)) {}
};

}  // namespace corvantis
