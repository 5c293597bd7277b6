// Words in files, and the blanks between them.
#pragma once
#include <string_view>
#include <vector>

namespace engine {

inline constexpr std::string_view BLANKS = " \t\r\n";

inline bool IsBlank(std::string_view text) { return text.find_first_not_of(BLANKS) == text.npos; }
std::vector<std::string_view> SplitWords(std::string_view text);

}  // namespace engine
