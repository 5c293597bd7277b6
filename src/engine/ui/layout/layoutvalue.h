// How layout files write values and distances.
#pragma once
#include <string_view>

#include "engine/base/type.h"

namespace engine {

class Styles;

// Everything that has a text form; colours by name; "x y"; "left top right bottom", "across down" or one for all
// sides; lists with blanks between their items.
bool ReadLayoutValue(const Styles& styles, const Type& type, void* place, std::string_view text);

// "16", "25%", "50%-8".
struct LayoutLength {
  float fraction = 0, pixels = 0;
  static bool Read(std::string_view text, LayoutLength& length);
};

}  // namespace engine
