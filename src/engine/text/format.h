// Composite formatting of the game's texts: "{0}", "{1:0.00}", "{0:D2}", "{0,5}", "{{". Independent of the locale.
#pragma once
#include <cstdint>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>

#include "engine/text/number.h"

namespace engine {

// A malformed pattern, or a placeholder without an argument.
class FormatError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// Refers to texts without copying them: use it for the length of a call.
class FormatArgument {
 public:
  FormatArgument(std::string_view text) : value(text) {}
  FormatArgument(const std::string& text) : value(std::string_view(text)) {}
  FormatArgument(const char* text) : value(std::string_view(text ? text : "")) {}
  FormatArgument(std::same_as<bool> auto truth) : value(truth) {}
  FormatArgument(float number) : value(number) {}
  FormatArgument(double number) : value(number) {}
  FormatArgument(std::signed_integral auto number) requires Number<decltype(number)>
      : value(static_cast<int64_t>(number)) {}
  FormatArgument(std::unsigned_integral auto number) requires Number<decltype(number)>
      : value(static_cast<uint64_t>(number)) {}

  std::variant<std::string_view, bool, int64_t, uint64_t, float, double> value;
};

// Number formats: D, F, N and P with a number of digits, or a pattern of 0 # . , % and other text.
// Halves are rounded away from zero.
std::string FormatWith(std::string_view pattern, std::span<const FormatArgument> arguments);

template <class... Arguments>
std::string Format(std::string_view pattern, const Arguments&... arguments) {
  if constexpr (sizeof...(arguments) == 0) {
    return FormatWith(pattern, {});
  } else {
    const FormatArgument list[] = {FormatArgument(arguments)...};
    return FormatWith(pattern, list);
  }
}

}  // namespace engine
