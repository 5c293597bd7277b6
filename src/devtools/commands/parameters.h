// What the parameters of commands may be, by their names.
#pragma once
#include <string_view>

#include "engine/console/console.h"

namespace corvantis {

struct ParameterKind {
  enum Use { ONLY_THESE, SUGGESTED };

  std::string_view name;
  Use use;
  engine::Console::Texts (*values)();  // none while what has them isn't there
};

// Null for a name that says nothing about the values.
const ParameterKind* FindParameterKind(std::string_view name);
engine::Console::Parameter ParameterNamed(std::string_view name);

}  // namespace corvantis
