#include "engine/text/words.h"

#include <algorithm>

namespace engine {

std::string_view Trimmed(std::string_view text) {
  if (IsBlank(text)) return {};
  text.remove_prefix(text.find_first_not_of(BLANKS));
  return text.substr(0, text.find_last_not_of(BLANKS) + 1);
}

std::vector<std::string_view> SplitWords(std::string_view text, std::string_view separators) {
  std::vector<std::string_view> words;
  for (size_t at = 0; (at = text.find_first_not_of(separators, at)) != text.npos;) {
    const size_t end = std::min(text.find_first_of(separators, at), text.size());
    words.push_back(text.substr(at, end - at));
    at = end;
  }
  return words;
}

}  // namespace engine
