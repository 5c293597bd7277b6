#pragma once
#include <string>

#include "engine/base/members.h"

namespace corvantis {

// An icon in a colour, both by name: as an engine::Icon takes the one and the style table has the other.
struct Symbol {
  static constexpr const char* typeName = "Symbol";
  static void Describe(engine::Members<Symbol>& members);

  std::string icon;  // of the icon font, or a picture
  std::string color = "text";

  bool operator==(const Symbol&) const = default;
};

}  // namespace corvantis
