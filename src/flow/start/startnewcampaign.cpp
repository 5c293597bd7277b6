#include "flow/start/startnewcampaign.h"

#include <algorithm>

#include "config/config.h"
#include "config/storyconfig.h"
#include "content/people/persondetails.h"
#include "game/gamemanager.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/saves/gamesaves.h"
#include "level/stats/achievementsgranter.h"
#include "mails/mails.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"
#include "services/analytics/analytics.h"

namespace corvantis {
namespace {

const StoryModuleConfig& CampaignStory() { return Config::instance().devConfig.storyModulesConfig->campaign; }

void CreateFamily(LevelData::CampaignData& campaign, const PersonDetails& player) {
  PersonDetails::Builder relative{
      .surname = player.surname, .race = player.appearance.race, .age = Age::ADULT, .sex = Sex::FEMALE};
  campaign.wife = relative.Build();
  relative.age = Age::TEEN;
  relative.hatType = HatType::NONE;
  campaign.daughter = relative.Build();
}

bool HasCampaignAbroad(const std::string& country) {
  return std::ranges::any_of(GameSaves::TryLoadSaveData(), [&](const SaveData& save) {
    return save.isCampane && save.isAutoSave && !save.country.empty() && save.country != "?" && save.country != country;
  });
}

}  // namespace

// The city's old autosave stays until the first one of this game takes its place.
void StartNewCampaign::InitializeManagement() {
  Analytics::LogEvent({"StartType", "Campaign", cityFileName_});
  const auto level = LevelDataHelper::Init(startingArea_, startingData_, choices);
  level->campaignData.isCampaignPlay = true;
  level->campaignData.campaignCityName = cityFileName_;
  CreateFamily(level->campaignData, *level->player);
  level->storyModulesList = ReadStory(CampaignStory().StoryModulesPath);
  GameManager::instance->SetLevelData(level);
  SendWelcomeMail(Mails::WelcomeMail(*level));
  if (HasCampaignAbroad(startingArea_->areas.at(0)->country)) AchievementsGranter::GrantAchivIntern();
}

void StartNewCampaign::MapLoaded() { StartStoryModule(CampaignStory().StartModuleName); }

}  // namespace corvantis
