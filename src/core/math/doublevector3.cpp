/*
 * Writes a vector as three numbers with commas between them and no spaces.
 */
#include "core/math/doublevector3.h"

#include <charconv>

namespace corvantis {

std::string DoubleVector3::ToString() const {
  // The shortest exact form of a double takes at most 24 characters: three of them and two commas
  // need 74.
  char text[80], *end = text;
  for (double component : {x, y, z}) {
    if (end != text) *end++ = ',';
    end = std::to_chars(end, text + sizeof text, component).ptr;
  }
  return {text, end};
}

}  // namespace corvantis
