// The campaign's story as it is written. The test autoplay-campaign plays it.
#include <gmock/gmock.h>

#include <set>

#include "config/config.h"
#include "config/storyconfig.h"
#include "core/text/languagetexts.h"
#include "model/economy/account.h"
#include "scenarios/events/eventfactory.h"
#include "story/objectives/genericobjective.h"
#include "story/storymodule.h"
#include "story/storymodulelistdata.h"
#include "support/runninglevel.h"

namespace corvantis {
namespace {

struct CampaignStory : testing::Test, RunningLevel {
  const std::vector<std::shared_ptr<StoryModule>> modules =
      StoryModuleListData::FromStreamingAssets(
          Config::instance().devConfig.storyModulesConfig->campaign.StoryModulesPath)
          ->storyModules;
};

TEST_F(CampaignStory, EveryEventIsMet) {
  std::set<std::string> met;
  for (const auto& module : modules)
    for (const DutyObjectSpecification& event : module->eventSpecification) met.insert(event.id);
  EXPECT_THAT(met, testing::UnorderedElementsAreArray(ScenarioEventIds()));
}

TEST_F(CampaignStory, EveryObjectiveHasItsTextsAndTheyNameItsBonus) {
  for (const char* language : {"en-US", "de-DE"}) {
    engine::Problems problems;
    StringNiceDictionary texts = ReadLanguage(language, problems);
    for (const auto& module : modules)
      for (const auto& objective : module->objectives) {
        SCOPED_TRACE(objective->id + " in " + language);
        EXPECT_TRUE(texts.contains("text.names." + objective->id));
        EXPECT_EQ(texts.contains("text.descriptions." + objective->id + "_fail"), module->priority == Priority::MAIN);
        ASSERT_TRUE(texts.contains("text.descriptions." + objective->id));
        const bool pays = objective->actionOnComplete.find("AddMoneyReward") != std::string::npos;
        EXPECT_EQ(texts.at("text.descriptions." + objective->id).find("{1}") != std::string::npos, pays);
      }
  }
}

}  // namespace
}  // namespace corvantis
