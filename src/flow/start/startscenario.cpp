#include "flow/start/startscenario.h"

#include "config/config.h"
#include "config/storyconfig.h"
#include "core/serialization/serializer.h"
#include "engine/base/guarded.h"
#include "engine/files/names.h"
#include "engine/text/format.h"
#include "game/gamemanager.h"
#include "level/economy/shops.h"
#include "level/leveldata.h"
#include "level/mails.h"
#include "level/progressdata.h"
#include "level/saves/levelfile.h"
#include "level/setup.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"
#include "services/analytics/analytics.h"
#include "staff/squad.h"
#include "story/scenariodifficulty.h"
#include "story/storymodulelistdata.h"

namespace corvantis {
namespace {

constexpr const char* CONFIG_FILE = "devConfig";
constexpr const char* DATA_FILE = "levelData";

const StoryModulesConfig& Stories() { return *Config::instance().devConfig.storyModulesConfig; }

const std::string& DifficultyToStoryModule(Dificulty difficulty) {
  return Stories().*ScenarioDifficulty::Of(difficulty).storyModule;
}

void ReportUnusable(const std::filesystem::path& file, const std::exception& failure) {
  engine::LogError("no proper config file: " + file.string() + ": " + failure.what());
}

}  // namespace

void StartScenario::SetCareerPoints(DistrictsData& districts) {
  for (const auto& area : districts.areas) area->SetCareerPoints(area == districts.areas.front() ? 1 : 0);
}

void StartScenario::InitializeManagement() {
  Analytics::LogEvent({"StartType", "Scenario", scenarioData_.id});
  SetCareerPoints(*districtsData_);
  std::string config = SetConfig();  // first: a new level begins with its values
  const auto level = LevelDataHelper::ScenarioLevelData(districtsData_, LoadLevelData());
  level->customConfig = std::move(config);
  Complete(*level);
  GameManager::instance->SetLevelData(level);
}

void StartScenario::MapLoaded() {
  StartStoryModule(Stories().sc.StartModuleName);
  if (scenarioData_.dificulty) StartStoryModule(DifficultyToStoryModule(*scenarioData_.dificulty));
  LevelDataHelper::PopulateShops();
  LevelDataHelper::CheckNewMails();
}

std::vector<std::filesystem::path> StartScenario::Candidates(const std::string& baseName) const {
  const std::filesystem::path& folder = scenarioData_.scenarioDirectoryPath;
  std::vector<std::filesystem::path> files;
  if (const auto dificulty = scenarioData_.dificulty)
    files.push_back(folder / engine::Format("{0}_{1}.json", baseName, ScenarioDifficulty::Of(*dificulty).name));
  files.push_back(folder / (baseName + ".json"));
  std::erase_if(files, [](const auto& file) { return !std::filesystem::exists(file); });
  return files;
}

std::string StartScenario::SetConfig() const {
  for (const auto& file : Candidates(CONFIG_FILE)) try {
      std::string text = engine::ReadFile(file);
      Config::instance().UseGameConfig(text);
      return text;
    } catch (const std::exception& failure) {
      ReportUnusable(file, failure);
    }
  return {};
}

std::shared_ptr<LevelData> StartScenario::LoadLevelData() const {
  for (const auto& file : Candidates(DATA_FILE)) try {
      return LevelFromText(engine::ReadFile(file, LARGEST_SAVE));
    } catch (const std::exception& failure) {
      ReportUnusable(file, failure);
    }
  return std::make_shared<LevelData>();
}

void StartScenario::Complete(LevelData& level) const {
  if (!scenarioData_.dontOverrideUnitNames)
    for (const auto& squad : level.squads) squad->Name.clear();
  level.campaignData.campaignCityName = scenarioData_.districtsData->name;
  level.progressData = std::make_shared<ProgressData>();
  level.isScenario = true;
  if (level.monthFreeGameCustomize == -1) level.monthFreeGameCustomize = scenarioData_.month;
  if (level.dayFreeGameCustomize == -1) level.dayFreeGameCustomize = 1;
  level.scenarioId = scenarioData_.id;
  level.scenarioDifficulty = scenarioData_.dificulty.value_or(level.scenarioDifficulty);
  level.storyModulesList.clear();
  engine::Guarded([&] {
    const auto story = StoryModuleListData::FromFile(
        engine::PathBelow(scenarioData_.scenarioDirectoryPath, Stories().sc.StoryModulesPath));
    if (story) level.storyModulesList = story->storyModules;
  });
}

}  // namespace corvantis
