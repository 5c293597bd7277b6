/*
 * Checks single names and joins relative paths from them, so that a result can't climb out of its
 * root by "..".
 */
#include "engine/files/names.h"

#include <algorithm>
#include <stdexcept>
#include <string>

namespace engine {

bool IsPlainName(std::string_view name) {
  constexpr size_t LONGEST = 255;  // what file systems take
  if (name.empty() || name.size() > LONGEST || name == "." || name == "..") return false;
  // Taken as unsigned, the bytes of UTF-8 letters lie above 127 and pass; as negative numbers they
  // would count as control characters.
  return std::none_of(name.begin(), name.end(),
                      [](unsigned char c) { return c < ' ' || c == 127 || c == '/' || c == '\\'; });
}

std::filesystem::path PathBelow(const std::filesystem::path& root, std::string_view relative) {
  std::filesystem::path path = root;
  for (size_t at = 0; at < relative.size();) {
    const size_t end = std::min(relative.find_first_of("/\\", at), relative.size());
    const std::string_view name = relative.substr(at, end - at);
    // Steps over the separator: "/a//b.xml" gives two empty parts, "a" and "b.xml".
    at = end + 1;
    if (name.empty()) continue;
    if (!IsPlainName(name)) throw std::invalid_argument("not a name of a file: " + std::string(relative));
    path /= name;
  }
  return path;
}

}  // namespace engine
