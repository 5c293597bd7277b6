// The campaign's story as it is written. The test autoplay-campaign plays it.
#include <gmock/gmock.h>

#include <regex>
#include <set>

#include "config/config.h"
#include "config/storyconfig.h"
#include "core/text/languagetexts.h"
#include "level/economy/account.h"
#include "scenarios/events/eventfactory.h"
#include "story/objectives/genericobjective.h"
#include "story/storymodule.h"
#include "story/storymodulelistdata.h"
#include "support/eventgame.h"
#include "support/runninglevel.h"

namespace corvantis {
namespace {

auto ModulesOf(const StoryModuleConfig& story) {
  return StoryModuleListData::FromStreamingAssets(story.StoryModulesPath)->storyModules;
}

// RunningLevel is a base class and so is set up before the modules are loaded. The test framework
// builds both anew for each test.
struct CampaignStory : testing::Test, RunningLevel {
  const std::vector<std::shared_ptr<StoryModule>> modules =
      ModulesOf(Config::instance().devConfig.storyModulesConfig->campaign);
};

// A duty in which all that the script asks for went wrong.
std::shared_ptr<Statistics> NeglectedDuty(const std::string& script) {
  // Matches one bare word between parentheses: "Check(rep_fall)" gives rep_fall. Arguments with a
  // comma, quote or space inside do not match and add nothing; empty parentheses give an empty id.
  static const std::regex argument(R"(\((\w*)\))");
  const auto duty = std::make_shared<Statistics>(
      Statistics{.opinion = -50, .unansweredCount = 9, .maxReputationToGet = 100, .bigFireMaxOpinion = 20});
  for (std::sregex_iterator found(script.begin(), script.end(), argument), end; found != end; ++found) {
    // The script does not tell here whether the word means an incident, a type or a category, so
    // the entry uses it as all three.
    const std::string id = found->str(1);
    duty->incidentsStats.Change().push_back({.incidentId = id,
                                             .incidentTypeId = id,
                                             .incidentTypeCategories = {id},
                                             .occurrences = 9,
                                             .failed = 9,
                                             .timedOut = 9});
  }
  return duty;
}

// The comparison works both ways: an event that no module uses fails it, and so does a module
// naming an id that ScenarioEventIds lacks.
TEST_F(CampaignStory, EveryEventIsMet) {
  std::set<std::string> met;
  for (const auto& module : modules)
    for (const DutyObjectSpecification& event : module->eventSpecification) met.insert(event.id);
  met.insert("event_powercut");  // only in free play
  EXPECT_THAT(met, testing::UnorderedElementsAreArray(ScenarioEventIds()));
}

TEST_F(CampaignStory, NoAimIsReachedByWhoDoesNothing) {
  auto all = ModulesOf(Config::instance().devConfig.storyModulesConfig->freegame);
  all.insert(all.end(), modules.begin(), modules.end());
  for (const auto& module : all)
    for (const auto& objective : module->objectives) {
      // Activated at duty 0 and checked at dutiesToComplete, so that the objective's whole term
      // has passed: with a term of 3 the number jumps from 0 to 3.
      Level().dutyNumber = 0;
      objective->Activate();
      Level().dutyNumber = objective->dutiesToComplete;
      Level().activeStatistics = NeglectedDuty(objective->progressCheckFunction);
      // The history holds just this one bad duty, so nothing set for the previous objective counts
      // here.
      Level().dutiesStatistics = {Level().activeStatistics};
      objective->CheckSuccess();
      // Terminal modules are the exception: their objectives must be completed by this very
      // neglect.
      EXPECT_EQ(objective->completionState == ObjectiveCompletionState::COMPLETED, module->terminal) << objective->id;
    }
}

TEST_F(CampaignStory, EveryObjectiveHasItsTextsAndTheyNameItsBonus) {
  for (const char* language : {"en-US", "de-DE"}) {
    engine::Problems problems;
    StringNiceDictionary texts = ReadLanguage(language, problems);
    for (const auto& module : modules)
      for (const auto& objective : module->objectives) {
        SCOPED_TRACE(objective->id + " in " + language);
        EXPECT_TRUE(texts.contains("text.names." + objective->id));
        // A failure text has to exist for objectives of MAIN modules and must be absent for the
        // others.
        EXPECT_EQ(texts.contains("text.descriptions." + objective->id + "_fail"), module->priority == Priority::MAIN);
        // Asserted, because at() below would throw on a missing key.
        ASSERT_TRUE(texts.contains("text.descriptions." + objective->id));
        const bool pays = objective->actionOnComplete.find("AddMoneyReward") != std::string::npos;
        // The placeholder {1} must be there exactly when the completion script contains
        // AddMoneyReward.
        EXPECT_EQ(texts.at("text.descriptions." + objective->id).find("{1}") != std::string::npos, pays);
      }
  }
}

// It has no railway, and few places where a fire could spread.
TEST(CampaignPlaces, NoChapterIsLostInOswego) {
  const EventGame oswego;
  // Up to sixty tries per chapter, so that a result that varies from try to try still shows up.
  // Chapters without objectives are skipped by the loop condition.
  for (const auto& chapter : ModulesOf(Config::instance().devConfig.storyModulesConfig->campaign))
    for (int draw = 0; draw < 60 && !chapter->objectives.empty(); ++draw)
      ASSERT_TRUE(chapter->CheckPrerequisites()) << chapter->id;
}

}  // namespace
}  // namespace corvantis
