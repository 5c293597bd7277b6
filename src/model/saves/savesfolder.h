// What the sources of GameSaves share.
#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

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

inline constexpr std::string_view KEPT = "_kept";  // in the name of an autosave whose place another game has taken

// Every change to the folder goes through here.
engine::JobQueue& Writes();

// By the clock, but always higher than any that was listed or given out before.
int64_t NextNumber();
// The saves that are listed, as they are on the disk now.
std::vector<std::filesystem::path> ListedFiles();
// None where it is missing, or was written for an earlier state of the file. Any thread may ask.
std::optional<SaveData> InfoBeside(const std::filesystem::path& save);
bool IsAutosave(const std::filesystem::path& save);  // by its name
SaveData InfoOf(const LevelData& level, std::string name, bool isAutoSave, engine::DateTime time);

// What no file among the saves can claim: it stands beside the settings.
struct OwnSaves {
  static constexpr const char* typeName = "OwnSaves";
  static void Describe(engine::Members<OwnSaves>& members);

  // An autosave that another game would have replaced.
  struct Kept {
    static constexpr const char* typeName = "Kept";
    static void Describe(engine::Members<Kept>& members);

    uint32_t checksum = 0;
    int unsavedDuties = 0;  // when it was kept: those that were played here
  };

  std::map<std::string, Kept> kept;
};
std::filesystem::path OwnSavesFile();
OwnSaves ReadOwnSaves();
// Never throws: without it a few copies stay for good.
void ChangeOwnSaves(const std::function<void(OwnSaves&)>& change);
// Under the name of its place, or one that this game kept. Any other that is called so is like the player's saves.
bool IsOwnAutosave(const std::filesystem::path& save);

// The rest is for work of the queue.

// Beside the save, once that is written. The checksum is that of the save.
void WriteInfo(const std::filesystem::path& save, uint32_t checksum, SaveData info);
uint32_t WriteSave(const std::filesystem::path& path, const std::string& text, const SaveData& info);
// An autosave gives way only to a new game, or to the one whose latest text it still holds. Any other is copied aside
// first if it would be missed, and of each place a few stay.
void WriteAutosave(const std::filesystem::path& path, const std::string& text, const SaveData& info,
                   std::optional<uint32_t>& latest);
void RemoveSave(const std::filesystem::path& save);

}  // namespace GameSaves
}  // namespace corvantis
