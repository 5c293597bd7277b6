// A level as the text of a save, and back.
#pragma once
#include <cstddef>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace corvantis {

class LevelData;

// Autosaves of a city that was searched for leave out the outlines of the districts that aren't played. None, and the
// reason in the log, where the level can't be written.
std::optional<std::string> LevelToText(LevelData& level, bool isAutoSave, const std::filesystem::path& file);

// Many times that of a career of 250 duties.
inline constexpr size_t LARGEST_SAVE = 64 << 20;

// Never null; throws std::invalid_argument for text that is no level.
std::shared_ptr<LevelData> LevelFromText(std::string_view text);

}  // namespace corvantis
