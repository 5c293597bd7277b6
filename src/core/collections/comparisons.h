// Searches under a comparison of the caller's choice, such as engine::EqualIgnoringCase.
#pragma once
#include <algorithm>
#include <string_view>

namespace corvantis {

// Whether the one occurs in the other. An empty text does everywhere.
template <class Comparison>
bool Contains(std::string_view source, std::string_view toCheck, Comparison equal) {
  for (size_t at = 0; at + toCheck.size() <= source.size(); ++at)
    if (equal(source.substr(at, toCheck.size()), toCheck)) return true;
  return false;
}

// The value of the first entry, in the table's own order, whose key fits; a default value where none does.
template <class Dictionary, class Comparison>
typename Dictionary::mapped_type TryToGetValue(const Dictionary& dictionary, std::string_view key, Comparison equal) {
  const auto found = std::ranges::find_if(dictionary, [&](const auto& entry) { return equal(entry.first, key); });
  if (found == dictionary.end()) return {};
  return found->second;
}

}  // namespace corvantis
