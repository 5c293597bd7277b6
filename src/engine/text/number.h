// Numbers as text and back, the same on every machine: a point for decimals, no grouping.
#pragma once
#include <concepts>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

template <class T>
concept Number = (std::integral<T> && !std::same_as<T, bool> && !std::same_as<T, char>) || std::floating_point<T>;

// The shortest text that reads back as the same number.
template <Number T>
std::string ToText(T value);

// Blanks around the number and a leading sign are allowed; anything else, or a number that T can't hold, gives nothing.
template <Number T>
std::optional<T> ToNumber(std::string_view text);

}  // namespace engine
