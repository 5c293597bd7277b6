// The digits of a number, for code that lays them out as text.
#pragma once
#include <algorithm>
#include <string>
#include <string_view>

namespace engine {

struct Decimal {
  bool negative = false;
  std::string digits;  // without zeros at either end; empty for 0
  int point = 0;       // how many of the digits stand before the decimal point; may lie outside them

  Decimal() = default;
  // A whole number, or "-1.25e+03", both as std::to_chars writes them.
  explicit Decimal(std::string_view number);

  // The digit that counts for 10^place.
  char At(int place) const {
    const int index = point - 1 - place;
    return index < 0 || index >= static_cast<int>(digits.size()) ? '0' : digits[index];
  }
  int Decimals() const { return std::max(0, static_cast<int>(digits.size()) - point); }
  // Halves go away from zero.
  void Round(int decimals);

 private:
  void Trim();
};

}  // namespace engine
