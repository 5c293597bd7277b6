// Names whatever their case. Beyond ASCII the case counts.
#pragma once
#include <algorithm>
#include <string_view>

namespace engine {

constexpr char LowerCase(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c; }

inline bool EqualIgnoringCase(std::string_view a, std::string_view b) {
  return std::ranges::equal(a, b, {}, LowerCase, LowerCase);
}

// Orders the keys of a map.
struct LessIgnoringCase {
  using is_transparent = void;
  bool operator()(std::string_view a, std::string_view b) const {
    return std::ranges::lexicographical_compare(a, b, {}, LowerCase, LowerCase);
  }
};

}  // namespace engine
