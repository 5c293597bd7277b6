// How free play chooses its stories, and the stories that ship with it.
#include <gmock/gmock.h>

#include "catalogue/mailtype.h"
#include "config/careerconfig.h"
#include "config/config.h"
#include "config/storyconfig.h"
#include "core/text/currencycharacters.h"
#include "engine/text/format.h"
#include "level/economy/account.h"
#include "level/progressdata.h"
#include "level/story.h"
#include "level/weather.h"
#include "level/weatherforecast.h"
#include "mails/mailinstance.h"
#include "story/objectives/genericobjective.h"
#include "story/storymodule.h"
#include "story/storymodulelistdata.h"
#include "support/dutygame.h"
#include "support/gametexts.h"
#include "support/logrecord.h"
#include "support/runninglevel.h"
#include "support/startedgame.h"

namespace corvantis {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

auto ShippedFreePlay() {
  const std::string& path = Config::instance().devConfig.storyModulesConfig->freegame.StoryModulesPath;
  return StoryModuleListData::FromStreamingAssets(path)->storyModules;
}

bool IsSideStory(const std::shared_ptr<StoryModule>& module) {
  return module->freegameSpecification->tier != FreegameTier::CONTROL;
}

bool IsOfSecondYear(const std::shared_ptr<StoryModule>& module) {
  return module->freegameSpecification->SMLevelFloor > 7;
}

bool IsDue(const std::shared_ptr<StoryModule>& module, const LevelData& level) {
  return module->freegameSpecification->SMLevelFloor <= level.currentSMLevel;
}

// Those that start as soon as their level is reached.
int CountDueMissions(const LevelData& level) {
  return std::ranges::count_if(level.storyModulesList, [&](const auto& module) {
    return module->freegameSpecification->tier == FreegameTier::SIDE_MISSION && IsDue(module, level);
  });
}

struct FreePlay : testing::Test, RunningLevel {
  // One that is won after so many duties.
  static void AddStory(const std::string& id, const std::string& rules, int duties = 1, const char* elements = "") {
    const std::string xml = engine::Format(
        R"x(<data><storyModule id="{0}"><freegame tier="SECONDARY" {1}/>
            <objective id="{0}" isHidden="true" dutiesToComplete="{2}" goalDefinition="0"
              progressCheckFunction="CheckTimedOut()"/>{3}
            </storyModule></data>)x",
        id, rules, duties, elements);
    Level().storyModulesList.push_back(StoryModuleListData::FromXml(xml)->storyModules.at(0));
  }
  // The stories that run after it.
  static std::vector<std::string> PlayDuty() {
    Game().StartDuty();
    Game().EndDuty(false);
    Game().StartInManagementDeployment(false);
    std::vector<std::string> running;
    for (const auto& module : Level().storyModulesList)
      if (module->IsInProgress()) running.push_back(module->id);
    return running;
  }
};

TEST_F(FreePlay, OneStoryStartsAfterADutyAndTwoRunAtMost) {
  for (const char* id : {"a", "b", "c"}) AddStory(id, R"(dontReloadSM="true" SMLevelCeiling="1")", 9);
  EXPECT_THAT(PlayDuty(), SizeIs(1));
  const auto two = PlayDuty();
  EXPECT_THAT(two, SizeIs(2));
  Level().currentSMLevel = 2;
  AddStory("later", "");
  EXPECT_EQ(PlayDuty(), two) << "those that run count, though they would not be offered again";
}

TEST_F(FreePlay, ALonelyStoryKeepsOthersAwayUntilItEndsAndAOneTimeStoryNeverReturns) {
  AddStory("lonely", R"(lonelySM="true" dontReloadSM="true")", 2);
  AddStory("other", R"(SMLevelFloor="2")");
  EXPECT_THAT(PlayDuty(), ElementsAre("lonely"));
  Level().currentSMLevel = 2;
  EXPECT_THAT(PlayDuty(), ElementsAre("lonely"));
  for (int round = 0; round < 3; ++round) {
    EXPECT_THAT(PlayDuty(), ElementsAre("other"));
    EXPECT_THAT(PlayDuty(), IsEmpty());
  }
}

TEST_F(FreePlay, AStoryThatReturnsBeginsAfresh) {
  AddStory("again", "");
  Level().storyModulesList[0]->objectives[0]->startDutyNumber = 1;
  const LogRecord log;
  for (int round = 0; round < 2; ++round) {
    EXPECT_THAT(PlayDuty(), ElementsAre("again"));
    EXPECT_THAT(Level().allObjectives, IsEmpty());
    EXPECT_THAT(PlayDuty(), ElementsAre("again"));
    EXPECT_THAT(PlayDuty(), IsEmpty());
    EXPECT_THAT(Level().allObjectives, SizeIs(1));
  }
  EXPECT_THAT(log.lines, testing::Not(testing::Contains(testing::HasSubstr("activated before"))));
}

TEST_F(FreePlay, StoriesThatComeAgainBeginWithThoseToldLongestAgo) {
  for (const char* id : {"a", "b", "c", "d", "e"}) AddStory(id, R"(lonelySM="true")");
  const auto playRound = [] {
    std::vector<std::vector<std::string>> told;
    for (int duty = 0; duty < 6; ++duty) told.push_back(PlayDuty());
    return told;
  };
  const auto first = playRound();
  EXPECT_EQ(playRound(), first);
}

TEST_F(FreePlay, AStoryWaitsForItsWeatherItsConditionAndThePlayersConsent) {
  AddStory("snow", R"(weatherTag="Snow")");
  AddStory("rich", R"(ActiveIf="CheckBudget() > 9000000")");
  AddStory("talk", R"(DontAnswerCalls="DONT_GENERATE")");
  AddStory("off", "");
  Level().storyModulesList.back()->freegameSpecification->userHasDeactivated = true;
  Level().answerCalls = false;
  EXPECT_THAT(PlayDuty(), IsEmpty());
  Level().answerCalls = true;
  EXPECT_THAT(PlayDuty(), ElementsAre("talk"));
}

TEST_F(FreePlay, AStoryWaitsForItsHourAndWhileAnotherNeedsTheOther) {
  AddStory("bright", "", 1, R"(<timeOfDay isNight="false" dutyDays="0"/>)");
  EXPECT_THAT(PlayDuty(), IsEmpty()) << "a night comes";
  EXPECT_TRUE(Level().isNight);
  EXPECT_THAT(PlayDuty(), ElementsAre("bright"));
  EXPECT_FALSE(Level().isNight);

  Level().storyModulesList.clear();
  Level().currentStoryModulesList.clear();
  AddStory("dark", "", 3, R"(<timeOfDay isNight="true" dutyDays="0,1,2"/>)");
  EXPECT_THAT(PlayDuty(), ElementsAre("dark"));
  AddStory("later", "", 2, R"(<timeOfDay isNight="false" dutyDays="1"/>)");
  EXPECT_THAT(PlayDuty(), ElementsAre("dark"));
  EXPECT_THAT(PlayDuty(), ElementsAre("dark", "later"));
  EXPECT_TRUE(Level().isNight);
  EXPECT_THAT(PlayDuty(), ElementsAre("later"));
  EXPECT_FALSE(Level().isNight);
}

TEST_F(FreePlay, AStoryComesAgainWhenItsLastLetterIsOldEnough) {
  AddStory("again", R"(ActiveIf="DutiesSinceMail(mail_tale) >= 2.0")");
  EXPECT_THAT(PlayDuty(), IsEmpty()) << "it has never been told";
  for (const int age : {9, 0}) {
    const auto letter = std::make_shared<MailInstance>();
    letter->id = "mail_tale_won";
    letter->dutyNr = Level().dutyNumber + 1 - age;
    Level().mails.insert(Level().mails.begin(), letter);
  }
  EXPECT_THAT(PlayDuty(), IsEmpty()) << "the newest letter counts";
  EXPECT_THAT(PlayDuty(), ElementsAre("again"));
}

TEST(FreePlayInACity, AStoryIsToldInTheWeatherThatItWasChosenFor) {
  const DutyGame game("neubrandenburg");
  LevelData& level = DutyGame::Level();
  level.monthFreeGameCustomize = 1;
  const auto playAfterWarmth = [&](const char* id, const char* rules) {
    level.storyModulesList.clear();
    level.currentStoryModulesList.clear();
    FreePlay::AddStory(id, rules);
    const auto warm = std::make_shared<WeatherForecast>(WeatherForecast::DEFAULT_CONDITIONS);
    warm->temperature.fill(25);
    LevelDataHelper::UpdateWeatherForecast(warm);
    return FreePlay::PlayDuty();
  };
  EXPECT_THAT(playAfterWarmth("drought", R"(weatherTag="Hot")"), IsEmpty());
  bool isTold = false;
  for (int duty = 0; duty < 1000 && !isTold; ++duty)  // it rains in every fiftieth
    isTold = !playAfterWarmth("rain", R"(weatherTag="Rain")").empty();
  EXPECT_TRUE(isTold);
  EXPECT_TRUE(LevelDataHelper::GetCurrentWeatherConditions(0).contains(IncidentTagType::Rain));
}

TEST(FreePlayInACity, AStoryWaitsWhileAnothersWeatherForbidsItsIncidents) {
  const DutyGame game("neubrandenburg");
  LevelData& level = DutyGame::Level();
  level.monthFreeGameCustomize = 6;
  level.storyModulesList.clear();
  FreePlay::AddStory("gale", R"(dontReloadSM="true")", 2, R"(<weather dutyDays="1"><scriptedWeather
      windSpeed="20 20 20 20 20 20 20 20 20 20 20 20"/></weather>)");
  EXPECT_THAT(FreePlay::PlayDuty(), ElementsAre("gale"));
  FreePlay::AddStory("dog", "", 1, R"(<incident id="rep_guidedog" dutyDays="0"/>)");
  EXPECT_THAT(FreePlay::PlayDuty(), ElementsAre("gale"));
  EXPECT_FALSE(level.isNight);
  EXPECT_THAT(FreePlay::PlayDuty(), IsEmpty()) << "nobody looks for a dog by night";
  EXPECT_THAT(FreePlay::PlayDuty(), ElementsAre("dog"));
}

TEST_F(FreePlay, EveryCareerReachesTheLastStageAndEveryStory) {
  for (const auto& rank : Config::instance().devConfig.careerConfig->milestones) {
    SCOPED_TRACE(rank.extraStoryModule);
    const auto level = std::make_shared<LevelData>();
    level->storyModulesList = ShippedFreePlay();
    Game().SetLevelData(level);
    LevelDataHelper::ActivateStoryModule(rank.extraStoryModule);
    LevelDataHelper::ActivateStoryModule("sm_freegame_loop");
    while (++level->dutyNumber <= 18) Game().DutyEnded();
    EXPECT_EQ(level->stage, 4);
    EXPECT_EQ(level->currentCallLevel, 3);
    EXPECT_TRUE(level->progressData->defuseRobotUnlock && level->progressData->gearSwapUnlocked);
    for (const auto& module : level->storyModulesList)
      EXPECT_NE(IsDue(module, *level), IsOfSecondYear(module)) << module->id;
    for (int due = 0, before = due; level->dutyNumber <= 112; ++level->dutyNumber, before = due) {
      Game().DutyEnded();
      due = CountDueMissions(*level);
      EXPECT_LE(due, before + 1) << "duty " << level->dutyNumber;
    }
    for (const auto& module : level->storyModulesList) EXPECT_TRUE(IsDue(module, *level)) << module->id;
  }
}

TEST_F(FreePlay, EverySideStoryHasItsNameAndItsObjectiveNamesItsBonusAsTheCityWritesMoney) {
  CurrencyCharacters::SetCurrentSymbol("DE", "");
  for (const char* language : {"en-US", "de-DE"}) {
    const GameTexts texts(language);
    for (const auto& story : ShippedFreePlay()) {
      if (!IsSideStory(story)) continue;
      SCOPED_TRACE(story->id + " in " + language);
      const GenericObjective& objective = *story->objectives.at(0);
      std::string name;
      EXPECT_TRUE(LXManager::TryGet("text.descriptions." + story->id, name));
      EXPECT_TRUE(LXManager::TryGet("text.names." + objective.id, name));
      if (objective.actionOnComplete.empty()) continue;  // its text says so
      int bonus = 0;
      ASSERT_EQ(std::sscanf(objective.actionOnComplete.c_str(), "AddMoneyReward(%d)", &bonus), 1);
      EXPECT_THAT(objective.Description(), testing::HasSubstr(" " + std::to_string(bonus / 1000) + ".000"));
    }
  }
}

TEST(SideStories, EachStartsInARealCityAndEndsWithALetter) {
  StartedGame program("neubrandenburg", Screens::NONE);
  GameManager& game = *GameManager::instance;
  Config::instance().devConfig.storyModulesConfig->freegame.ChanceFor1SM = 0;
  Config::instance().devConfig.storyModulesConfig->freegame.ChanceFor2SM = 0;
  const auto stories = game.levelData->storyModulesList;
  ASSERT_GE(std::ranges::count_if(stories, IsSideStory), 15);
  // So long a game comes to the second year, which has weather of its own and stories that start by themselves.
  for (const size_t steering : {0, 1}) stories[steering]->execSpecification.clear();
  for (const auto& story : stories) {
    if (!IsSideStory(story)) continue;
    SCOPED_TRACE(story->id);
    ASSERT_TRUE(story->Activate());
    for (int duty = 0; duty < 4 && story->IsInProgress(); ++duty) {
      game.StartInManagementDeployment(false);
      game.StartDuty();
      program.Frames(2);
      game.ForceFinishDuty(ForceFinishType::SOLVE_ALL, false, "");
    }
    EXPECT_FALSE(story->IsInProgress());
    const bool isWon = story->objectives.at(0)->completionState == ObjectiveCompletionState::COMPLETED;
    const std::string& ending = isWon ? story->actionOnSuccess : story->actionOnFail;
    EXPECT_TRUE(std::ranges::any_of(game.levelData->mailBox.MailsToSend(), [&](const auto& queued) {
      const std::string& id = queued.mail->id;
      return ending == "SendMail(" + id + ")" || ending.ends_with(", " + id + "))");  // one that remembers
    }));
  }
  EXPECT_THAT(program.errors, IsEmpty());
}

}  // namespace
}  // namespace corvantis
