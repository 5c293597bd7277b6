#pragma once
#include <filesystem>
#include <string_view>

namespace corvantis {

class StringToSprite;

inline constexpr int MAX_MOD_PICTURE_SIDE = 2048;

// Adds a mod's picture under this name. False, and the reason in the log, for one that can't be used.
bool LoadSprite(const std::filesystem::path& file, std::string_view name, StringToSprite& pictures);

}  // namespace corvantis
