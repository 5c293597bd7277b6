/*
 * Splits a written number into bare digits and the place of its point, then rounds on those
 * digits, free of binary fractions. Parsing and rounding both end in Trim, which restores the form
 * without outer zeros.
 */
#include "engine/text/decimal.h"

#include <charconv>

namespace engine {

Decimal::Decimal(std::string_view number) {
  if (number.starts_with('-')) negative = true, number.remove_prefix(1);
  const size_t exponent = std::min(number.find('e'), number.size());
  for (const char c : number.substr(0, exponent))
    if (c != '.') digits += c;
  if (exponent < number.size()) {
    // std::from_chars takes no plus sign, so it is skipped. "1.25e+03" gives the digits 125 and
    // the point 3 + 1 = 4: 1250.
    number.remove_prefix(exponent + (number[exponent + 1] == '+' ? 2 : 1));
    std::from_chars(number.data(), number.data() + number.size(), point);
    ++point;  // std::to_chars writes one digit before the point
  } else {
    point = static_cast<int>(digits.size());
  }
  Trim();
}

void Decimal::Round(int decimals) {
  // 9.96 to one decimal: 996 with point 1 keeps 2 digits, the 6 rounds up, both nines fall away,
  // and 1 with point 2 remains: 10.
  const int kept = point + decimals;
  if (kept >= static_cast<int>(digits.size())) return;
  const bool up = kept >= 0 && digits[kept] >= '5';
  digits.resize(std::max(kept, 0));
  if (up) {
    size_t last = digits.size();
    while (last > 0 && digits[last - 1] == '9') --last;
    digits.resize(last);
    if (last > 0) {
      ++digits[last - 1];
    } else {
      digits = "1";
      ++point;
    }
  }
  Trim();
}

void Decimal::Trim() {
  const size_t first = std::min(digits.find_first_not_of('0'), digits.size());
  digits.erase(0, first);
  point -= static_cast<int>(first);
  // With no digit left, npos + 1 wraps to 0 and the erase does nothing.
  digits.erase(digits.find_last_not_of('0') + 1);
  if (digits.empty()) point = 0;
}

}  // namespace engine
