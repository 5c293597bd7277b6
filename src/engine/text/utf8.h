// Texts are UTF-8. Bytes that are none read as U+FFFD.
#pragma once
#include <cstddef>
#include <string>
#include <string_view>

namespace engine {

// The code point at `position`, which moves behind it.
char32_t NextCodePoint(std::string_view text, size_t& position);
void AppendCodePoint(std::string& text, char32_t codePoint);

// In code points.
size_t Length(std::string_view text);
// The first `count` code points.
std::string_view Truncate(std::string_view text, size_t count);

// By the rules of Unicode, not of one language.
std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);
// Lower case, in the letters of English: what somebody types who lacks the others. "Ærø" as "aero".
std::string ToTypedLetters(std::string_view text);

}  // namespace engine
