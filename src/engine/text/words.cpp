#include "engine/text/words.h"

#include <algorithm>

namespace engine {

std::vector<std::string_view> SplitWords(std::string_view text) {
  std::vector<std::string_view> words;
  for (size_t at = 0; (at = text.find_first_not_of(BLANKS, at)) != text.npos;) {
    const size_t end = std::min(text.find_first_of(BLANKS, at), text.size());
    words.push_back(text.substr(at, end - at));
    at = end;
  }
  return words;
}

}  // namespace engine
