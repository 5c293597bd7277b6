// Names that come from players, mods, content or the network.
#pragma once
#include <filesystem>
#include <string_view>

namespace engine {

// Whether the name can be that of one file or folder, and of nothing outside its folder.
bool IsPlainName(std::string_view name);

// The place below the root that "a/b/c.xml" names; a leading slash, double ones and backslashes are taken as
// separators. Throws std::invalid_argument for any part that is no plain name.
std::filesystem::path PathBelow(const std::filesystem::path& root, std::string_view relative);

}  // namespace engine
