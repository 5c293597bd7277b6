// What the sources of GameSaves share.
#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/clock.h"
#include "engine/jobs/jobqueue.h"
#include "level/saves/savedata.h"

namespace corvantis {

class LevelData;

namespace GameSaves {

inline constexpr std::string_view INFO_ENDING = ".info.json";
inline constexpr std::string_view GLOBAL_PROGRESS_FILE = "globalProgress.json";
inline constexpr std::string_view SCENARIOS_FILE = "scenarios.json";
inline constexpr std::string_view FREE_GAME_AUTOSAVE = "Save_free_game_autosave";

inline constexpr std::string_view KEPT = "_kept";  // in the name of an autosave whose place another game has taken

// Neither the info of one, nor a copy of that, as programs leave behind that keep two computers alike.
bool IsSaveFile(std::string_view fileName);

// Every change to the folder goes through here.
engine::JobQueue& Writes();

// By the clock, but always higher than any that was listed or given out before.
int64_t NextNumber();
// The saves that are listed, as they are on the disk now.
std::vector<std::filesystem::path> ListedFiles();
bool IsAutosave(const std::filesystem::path& save);  // by its name
std::filesystem::path InfoPath(std::filesystem::path save);
// None where it is missing, or was written for an earlier state of the file. Any thread may ask.
std::optional<SaveData> InfoBeside(const std::filesystem::path& save);
SaveData InfoOf(const LevelData& level, const std::filesystem::path& save, engine::DateTime time);
// Throws std::invalid_argument for text that can't be played on.
std::shared_ptr<LevelData> LevelOfSave(const std::string& text);

// The rest is for work of the queue.

// Beside the save, once that is written.
void WriteInfo(SaveData info);
// Returns the checksum.
uint32_t WriteSave(const std::filesystem::path& path, const std::string& text, SaveData info);
// An autosave gives way only to a new game, or to the one whose latest text it still holds. Any other is renamed first
// if it would be missed, and of each game a few stay.
void WriteAutosave(const std::filesystem::path& path, const std::string& text, const SaveData& info,
                   std::optional<uint32_t>& latest);
void RemoveSave(const std::filesystem::path& save);

}  // namespace GameSaves
}  // namespace corvantis
