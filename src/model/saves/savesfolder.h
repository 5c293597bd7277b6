// What the sources of GameSaves share.
#pragma once
#include <filesystem>
#include <string>
#include <string_view>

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

SaveData InfoOf(const LevelData& level, std::string name, bool isAutoSave, engine::DateTime time);
// Beside the save, once that is written; for work of the queue. The checksum is that of the save.
void WriteInfo(const std::filesystem::path& save, uint32_t checksum, SaveData info);

}  // namespace GameSaves
}  // namespace corvantis
