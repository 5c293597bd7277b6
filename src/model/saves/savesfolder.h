// What the sources of GameSaves share.
#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/clock.h"
#include "engine/jobs/jobqueue.h"
#include "model/saves/savedata.h"

namespace corvantis {

class LevelData;

namespace GameSaves {

inline constexpr std::string_view INFO_ENDING = ".info.json";
inline constexpr std::string_view GLOBAL_PROGRESS_FILE = "globalProgress.json";
inline constexpr std::string_view SCENARIOS_FILE = "scenarios.json";
inline constexpr std::string_view FREE_GAME_AUTOSAVE = "Save_free_game_autosave";

// Every change to the folder goes through here.
engine::JobQueue& Writes();

inline constexpr std::string_view KEPT = "_kept";  // in the name of an autosave whose place another game has taken

inline constexpr int64_t NO_SAVE = -1;  // a number that none has

// By the clock, but always higher than any that was listed or given out before.
int64_t NextNumber();
// None where it is missing, or was written for an earlier state of the file. Any thread may ask.
std::optional<SaveData> InfoBeside(const std::filesystem::path& save);
std::optional<SaveData> OwnInfoBeside(const std::filesystem::path& save);  // only of what was written here
std::optional<int64_t> NumberOf(const std::filesystem::path& save);        // as its info has it
bool IsAutosave(const std::filesystem::path& save);                        // by its name
// Finished ones that no save of the player's holds. True also where its info tells nothing.
bool HasUnsavedDuties(const std::filesystem::path& autosave);
// The last one that was begun by a save from elsewhere.
std::weak_ptr<const LevelData>& LevelFromElsewhere();
SaveData InfoOf(const LevelData& level, std::string name, bool isAutoSave, engine::DateTime time);
// Beside the save, once that is written; for work of the queue. The checksum is that of the save.
void WriteInfo(const std::filesystem::path& save, uint32_t checksum, SaveData info);
void CopySave(const std::filesystem::path& from, const std::filesystem::path& to);
void RemoveSave(const std::filesystem::path& save);

// A game replaces the autosave from whose number it goes on. Any other that stands in its place, of whatever age, is
// kept if it would be missed, and of each place a few. A new game, which goes on from 0, keeps none.
bool HasOtherAutosave(const LevelData& level);
void KeepOtherAutosave(const std::filesystem::path& autosave, int64_t goesOnFrom);
// A kept one that was loaded and played on has its place again.
void RemoveIfKept(const std::filesystem::path& loaded, int64_t goesOnFrom);

}  // namespace GameSaves
}  // namespace corvantis
