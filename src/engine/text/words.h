// Words in files, and the blanks between them.
#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace engine {

inline constexpr std::string_view BLANKS = " \t\r\n";

inline bool IsBlank(std::string_view text) { return text.find_first_not_of(BLANKS) == text.npos; }
std::string_view Trimmed(std::string_view text);
// None of them is empty.
std::vector<std::string_view> SplitWords(std::string_view text, std::string_view separators = BLANKS);
// The pieces between the separators, without any white space. Some may be empty; an empty text is one piece.
std::vector<std::string> RemoveWhitespaceAndSeparateStrings(std::string_view text, char separator);

}  // namespace engine
