#include "flow/start/customstart.h"

#include <algorithm>

#include "catalogue/gamecontent.h"
#include "config/config.h"
#include "config/storyconfig.h"
#include "core/serialization/serializer.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "engine/files/names.h"
#include "game/gamemanager.h"
#include "level/economy/shops.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/menuchoices.h"
#include "level/progressdata.h"
#include "mails/mails.h"
#include "map/records/builtincities.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"
#include "staff/initialsquadgenerator.h"

namespace corvantis {
namespace {

std::filesystem::path CustomStartsFolder() { return engine::GameFolders().data / "CustomStarts"; }

std::shared_ptr<ProgressData> AllFeatures() {
  auto progress = std::make_shared<ProgressData>();
  using P = ProgressData;
  for (const auto feature :
       {&P::teamMemberSwapUnlocked, &P::gearSwapUnlocked, &P::vehicleSwapUnlocked, &P::newSquadUnlocked,
        &P::predefinedSquadsUnlocked, &P::dispatchersUnlocked, &P::reinforcementsUnlocked, &P::areaFireUnlocked,
        &P::advancedMembersUnlock, &P::dogUnlock, &P::defuseRobotUnlock})
    (*progress).*feature = true;
  return progress;
}

std::shared_ptr<DistrictsData> DistrictsNamed(const DistrictsData& city, const std::vector<std::string>& names) {
  auto areas = city.areas;
  std::erase_if(areas, [&](const auto& area) { return std::ranges::count(names, area->name) == 0; });
  if (areas.empty()) throw std::invalid_argument(city.name + " has none of these districts");
  return city.WithAreas(std::move(areas));
}

}  // namespace

void CustomStartData::Describe(engine::Members<CustomStartData>& m) {
  using C = CustomStartData;
  m("cityName", &C::cityName)("cityDistricts", &C::cityDistricts)("storyModulesPath", &C::storyModulesPath);
  m("storyModule", &C::storyModule)("money", &C::money)("progressData", &C::progressData);
  m("unlockedVehicles", &C::unlockedVehicles)("startingVehicles", &C::startingVehicles);
}

std::vector<std::string> CustomStartData::List() {
  std::vector<std::string> names;
  for (const auto& file : engine::ListFiles(CustomStartsFolder(), ".json")) names.push_back(file.stem().string());
  return names;
}

CustomStartData CustomStartData::Read(const std::string& name) {
  const auto data =
      Serializer::LoadObjectGraph<CustomStartData>(engine::PathBelow(CustomStartsFolder(), name + ".json"));
  if (!data) throw std::invalid_argument(name + " describes no start");
  return *data;
}

CustomStartData CustomStartData::StartWithMultipleDistricts() {
  const StoryModuleConfig& story = Config::instance().devConfig.storyModulesConfig->freegame;
  return {.cityName = BuiltinCities::FIRST,
          .cityDistricts = {"Innenstadt", "Katharinenviertel", "Südstadt", "Vogelviertel", "Jahnviertel"},
          .storyModulesPath = story.StoryModulesPath,
          .storyModule = story.StartModuleName,
          .progressData = AllFeatures(),
          .unlockedVehicles = {"ve_polcar", "ve_polvan", "ve_polheli", "ve_polbike", "ve_medvan", "ve_medtrans",
                               "ve_medcar", "ve_firetruck", "ve_techtruck"}};
}

CustomStartData CustomStartData::StartWithoutChoosingCity() {
  CustomStartData data = StartWithMultipleDistricts();
  data.cityDistricts.resize(1);
  data.unlockedVehicles.insert(data.unlockedVehicles.end(), {"ve_swatvan", "ve_horse", "ve_unmarked", "ve_speedcar"});
  return data;
}

void CustomStart::InitializeManagement() {
  const CustomStartData& data = customStartData_;
  const std::string& campaign = Config::instance().devConfig.storyModulesConfig->campaign.StoryModulesPath;
  const auto city = BuiltinCities::ReadDistricts(data.cityName);
  const auto level = LevelDataHelper::Init(DistrictsNamed(*city, data.cityDistricts), city, MenuChoices());
  if (data.progressData) level->progressData = data.progressData;
  level->money = data.money.value_or(level->money);
  level->spawnNewSquads = data.startingVehicles.empty();
  level->storyModulesList = ReadStory(data.storyModulesPath.empty() ? campaign : data.storyModulesPath);
  GameManager::instance->SetLevelData(level);
  ProgressData& progress = *level->progressData;
  if (progress.vehicleSwapUnlocked) progress.UnlockVehicles(data.unlockedVehicles);
  if (progress.gearSwapUnlocked) progress.UnlockGears(GameContent::instance().GetAllGears());
  SendWelcomeMail(Mails::WelcomeMail(*level));
}

void CustomStart::MapLoaded() {
  InitialSquadGenerator::GenerateSquads(customStartData_.startingVehicles);
  StartStoryModule(customStartData_.storyModule);
  LevelDataHelper::PopulateShops();
}

}  // namespace corvantis
