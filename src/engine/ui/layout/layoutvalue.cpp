/*
 * Converts the text of layout attributes into typed values. ReadLayoutValue picks a reader by the
 * described type: colours go to the styles, padding and vectors are read as groups of numbers,
 * optionals and lists call it again for what they hold, and the rest goes through Value.
 * LayoutLength::Read handles distances that mix a percentage with pixels.
 */
#include "engine/ui/layout/layoutvalue.h"

#include <array>
#include <optional>
#include <string>

#include "engine/base/math.h"
#include "engine/base/value.h"
#include "engine/text/number.h"
#include "engine/text/words.h"
#include "engine/ui/layout/layoutgroup.h"
#include "engine/ui/layout/styles.h"

namespace engine {
namespace {

// As many numbers as the text must have; one stands for all.
template <size_t N>
std::optional<std::array<float, N>> ReadNumbers(std::string_view text) {
  // For N = 3, "2" gives 2, 2, 2 and "1 2 3" gives each its own; "1 2" gives nothing, as does a
  // word that isn't a number.
  const std::vector<std::string_view> words = SplitWords(text);
  if (words.size() != N && words.size() != 1) return {};
  std::array<float, N> numbers;
  for (size_t i = 0; i < N; ++i) {
    const auto number = ToNumber<float>(words[words.size() == 1 ? 0 : i]);
    if (!number) return {};
    numbers[i] = *number;
  }
  return numbers;
}

// Four is tried first, and that also takes a single number for all sides. "8 4" fails there and is
// read as a pair: left and right 8, top and bottom 4.
bool ReadPadding(std::string_view text, Padding& padding) {
  if (const auto sides = ReadNumbers<4>(text))
    padding = {(*sides)[0], (*sides)[1], (*sides)[2], (*sides)[3]};
  else if (const auto pair = ReadNumbers<2>(text))
    padding = {(*pair)[0], (*pair)[1], (*pair)[0], (*pair)[1]};
  else
    return false;
  return true;
}

}  // namespace

// Returns false for text that doesn't fit. Types are told apart by address, so this relies on one
// Type object for each type. A vector or padding keeps its old value on failure.
bool ReadLayoutValue(const Styles& styles, const Type& type, void* place, std::string_view text) {
  if (&type == &TypeOf<Color>()) return styles.FindColor(text, *static_cast<Color*>(place));
  if (&type == &TypeOf<Padding>()) return ReadPadding(text, *static_cast<Padding*>(place));
  if (&type == &TypeOf<Vector2>()) {
    const auto numbers = ReadNumbers<2>(text);
    if (numbers) *static_cast<Vector2*>(place) = {(*numbers)[0], (*numbers)[1]};
    return numbers.has_value();
  }
  if (&type == &TypeOf<Vector3>()) {
    const auto numbers = ReadNumbers<3>(text);
    if (numbers) *static_cast<Vector3*>(place) = {(*numbers)[0], (*numbers)[1], (*numbers)[2]};
    return numbers.has_value();
  }
  if (&type == &TypeOf<Vector4>()) {
    const auto numbers = ReadNumbers<4>(text);
    if (numbers) *static_cast<Vector4*>(place) = {(*numbers)[0], (*numbers)[1], (*numbers)[2], (*numbers)[3]};
    return numbers.has_value();
  }
  // The optional is given a value first, so that the nested call has somewhere to write.
  if (type.kind == Kind::OPTIONAL) return ReadLayoutValue(styles, type.element(), type.emplace(place), text);
  if (type.kind != Kind::LIST) return Value(std::string(text)).Write(type, place);
  // The old items go first, so the text replaces the list instead of extending it. A bad word ends
  // the reading, with the earlier items already in place.
  type.clear(place);
  // Each word is one item, so an item can't contain blanks itself: a colour in a list can't carry
  // an opacity, and a Vector2 gets one number for both parts.
  for (const std::string_view word : SplitWords(text)) {
    void* item = type.append(place);
    if (!item || !ReadLayoutValue(styles, type.element(), item, word)) return false;
  }
  return true;
}

// "50%-8" gives a fraction of 0.5 and -8 pixels, "25%" stops after the sign with 0 pixels, and
// "16" has no fraction. The length is cleared first, so after a failure it doesn't hold the old
// value.
bool LayoutLength::Read(std::string_view text, LayoutLength& length) {
  length = {};
  if (const size_t percent = text.find('%'); percent != text.npos) {
    const auto fraction = ToNumber<float>(text.substr(0, percent));
    if (!fraction) return false;
    length.fraction = *fraction / 100;
    text.remove_prefix(percent + 1);
    if (text.empty()) return true;
  }
  const auto pixels = ToNumber<float>(text);
  if (pixels) length.pixels = *pixels;
  return pixels.has_value();
}

}  // namespace engine
