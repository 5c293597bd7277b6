/*
 * Cuts texts into pieces. Trimmed and SplitWords return views, so the caller's text must outlive
 * them; RemoveWhitespaceAndSeparateStrings builds strings of its own.
 */
#include "engine/text/words.h"

#include <unicode/uchar.h>

#include <algorithm>

#include "engine/text/utf8.h"

namespace engine {

std::string_view Trimmed(std::string_view text) {
  if (IsBlank(text)) return {};
  text.remove_prefix(text.find_first_not_of(BLANKS));
  return text.substr(0, text.find_last_not_of(BLANKS) + 1);
}

std::vector<std::string_view> SplitWords(std::string_view text, std::string_view separators) {
  std::vector<std::string_view> words;
  for (size_t at = 0; (at = text.find_first_not_of(separators, at)) != text.npos;) {
    // The last word has no separator behind it; the minimum turns npos into the end of the text.
    const size_t end = std::min(text.find_first_of(separators, at), text.size());
    words.push_back(text.substr(at, end - at));
    at = end;
  }
  return words;
}

// "a b,,c" cut at ',' gives "ab", "" and "c". White space is dropped before the separator is
// compared, so a blank as separator divides nothing.
std::vector<std::string> RemoveWhitespaceAndSeparateStrings(std::string_view text, char separator) {
  std::vector<std::string> pieces(1);
  for (size_t next = 0; next < text.size();) {
    const char32_t letter = NextCodePoint(text, next);
    if (u_isUWhiteSpace(static_cast<UChar32>(letter))) continue;
    if (letter == static_cast<unsigned char>(separator))
      pieces.emplace_back();
    else
      AppendCodePoint(pieces.back(), letter);
  }
  return pieces;
}

}  // namespace engine
