/*
 * Turns numbers into texts and back, whatever the locale. ToText writes whole numbers directly,
 * but takes floats apart into a Decimal, which Layout writes out plainly or with an exponent.
 * ToNumber must be able to read the text to its end, apart from blanks around it, or it returns
 * nothing.
 */
#include "engine/text/number.h"

#include <charconv>
#include <cmath>

#include "engine/text/decimal.h"
#include "engine/text/words.h"

namespace engine {
namespace {

// From here on the exponent reads better than the zeros.
constexpr int LONGEST_WHOLE = 15;
// The zero before the point counts: 0.00001 is written out, while 0.000001 has a point of -5 and
// becomes 1E-06.
constexpr int MOST_LEADING_ZEROS = 5;

std::string Layout(const Decimal& number) {
  std::string text = number.negative ? "-" : "";
  if (number.digits.empty()) return text + '0';
  if (number.point > LONGEST_WHOLE || number.point < -MOST_LEADING_ZEROS + 1) {
    text += number.digits[0];
    if (number.digits.size() > 1) text.append(1, '.').append(number.digits, 1);
    const int exponent = number.point - 1;
    return text + (exponent < 0 ? "E-" : "E+") + (std::abs(exponent) < 10 ? "0" : "") + ToText(std::abs(exponent));
  }
  for (int place = std::max(number.point, 1) - 1; place >= 0; --place) text += number.At(place);
  if (number.Decimals()) text += '.';
  for (int place = 1; place <= number.Decimals(); ++place) text += number.At(-place);
  return text;
}

}  // namespace

template <Number T>
std::string ToText(T value) {
  char buffer[64];
  if constexpr (std::integral<T>) {
    return {buffer, std::to_chars(buffer, std::end(buffer), value).ptr};
  } else {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
    // Without a precision this gives the fewest digits that read back as the same number.
    const char* end = std::to_chars(buffer, std::end(buffer), value, std::chars_format::scientific).ptr;
    return Layout(Decimal({buffer, end}));
  }
}

template <Number T>
std::optional<T> ToNumber(std::string_view text) {
  text.remove_prefix(std::min(text.find_first_not_of(BLANKS), text.size()));
  text.remove_suffix(text.size() - (text.find_last_not_of(BLANKS) + 1));
  // std::from_chars takes no plus. In "+-5" it is left standing, so that the text is refused.
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  T value{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  // Refuses "12px", an empty text, and 300 for an unsigned char.
  if (error != std::errc() || end != text.data() + text.size()) return {};
  return value;
}

// The templates are defined here, so other files can use them only for the types listed below.
#define NUMBER(T)                 \
  template std::string ToText(T); \
  template std::optional<T> ToNumber(std::string_view);
NUMBER(signed char)
NUMBER(unsigned char)
NUMBER(short)
NUMBER(unsigned short)
NUMBER(int)
NUMBER(unsigned)
NUMBER(long)
NUMBER(unsigned long)
NUMBER(long long)
NUMBER(unsigned long long)
NUMBER(float)
NUMBER(double)
#undef NUMBER

}  // namespace engine
