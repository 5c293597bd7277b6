#include <stdexcept>

#include "engine/files/folders.h"
#include "engine/files/names.h"
#include "engine/text/format.h"
#include "level/leveldata.h"
#include "level/saves/gamesaves.h"
#include "level/saves/savesfolder.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"

namespace corvantis::GameSaves {
namespace {

std::string FreeGameName(const DistrictsData* districts, Dificulty dificulty) {
  if (!districts || districts->areas.empty()) throw std::invalid_argument("A free game without districts has no name");
  return engine::Format("{0}_{1}_{2}", FREE_GAME_AUTOSAVE, districts->areas.front()->id, engine::NameOf(dificulty));
}

}  // namespace

std::string GetSaveFileFromSlot(int slot) { return engine::Format("{0}slot{1}", SAVE_PREFIX, slot); }

std::string GetAutoSaveName(std::string_view campaignCity) {
  return engine::Format("{0}campaign_autosave_{1}", SAVE_PREFIX, campaignCity);
}

std::string GetAutosaveFieldName(const LevelData& level) {
  if (level.campaignData.isCampaignPlay) return GetAutoSaveName(level.campaignData.campaignCityName);
  if (level.isScenario) return std::string(SCENARIO_AUTOSAVE);
  return FreeGameName(level.districtsData.get(), level.dificulty);
}

std::filesystem::path GetSaveDirectory() { return engine::GameFolders().user / "Saves"; }

bool IsSaveFile(std::string_view file) {
  return file.find(".info") == file.npos && file != GLOBAL_PROGRESS_FILE && file != SCENARIOS_FILE;
}

std::filesystem::path GetSavePath(std::string_view name) {
  const std::string file = std::string(name) + ".json";
  if (!IsSaveFile(file) || !engine::IsPlainName(name) || !engine::IsPlainName(file))
    throw std::invalid_argument(engine::Format("'{0}' can't be the name of a save", name));
  return GetSaveDirectory() / file;
}

std::filesystem::path GetAutosaveFreeGamePath(const DistrictsData& districts, Dificulty dificulty) {
  return GetSavePath(FreeGameName(&districts, dificulty));
}

}  // namespace corvantis::GameSaves
