#include "level/story.h"

#include <gmock/gmock.h>

#include "catalogue/mailtype.h"
#include "core/serialization/serializer.h"
#include "level/duty.h"
#include "level/economy/account.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "level/progressdata.h"
#include "level/weather.h"
#include "script/delayedscript.h"
#include "staff/vehicleinstance.h"
#include "story/objectives/genericobjective.h"
#include "story/scenariosprogress.h"
#include "story/storymodule.h"
#include "story/storymodulelistdata.h"
#include "support/logrecord.h"
#include "support/runninglevel.h"

namespace corvantis {
namespace {

using LevelDataHelper::ActivateStoryModule;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using State = ObjectiveCompletionState;

auto Read(const std::string& modules) {
  return StoryModuleListData::FromXml("<data>" + modules + "</data>")->storyModules;
}

TEST(DutyDays, AreWholeNumbersBetweenCommasOrAll) {
  EXPECT_EQ(DutyDays::Parse(" 1 , 13")->days, (std::vector{1, 13}));
  EXPECT_TRUE(DutyDays::Parse("0,*")->Contains(57));
  for (const char* text : {"", "1 2", "1,", "one", "1.5"}) EXPECT_FALSE(DutyDays::Parse(text)) << text;
}

class StoryTest : public testing::Test, public engine::Subscriber, public RunningLevel {
 protected:
  StoryModule& Start(const std::string& modules) {
    Level().storyModulesList = Read(modules);
    ActivateStoryModule(Module(0).id);
    return Module(0);
  }
  static StoryModule& Module(size_t index) { return *Level().storyModulesList.at(index); }

  static void PlayDuty(int tickets = 0) {
    Game().StartDuty();
    Level().activeStatistics->ticketsGivenValue = tickets;
    Game().EndDuty(false);
    Game().StartInManagementDeployment(false);
  }
  static void SaveAndLoad() {
    Game().SetLevelData(Serializer::ParseObjectGraph<LevelData>(Serializer::SaveObjectGraphToString(Level())));
  }
};

TEST(StoryFormatTest, AListIsReadWholeOrNotAtAll) {
  const auto modules = Read(R"(<storyModule id="a" priority="main">
    <mail id="m" dutyDays=" 1 , 3"/><mail id="always" dutyDays="3,&#9;* "/><mail id="never"/>
    <event id="e"><params><param name="place" x="1.5"/><answer name="q" value="yes"/></params></event>
    <freegame tier="SECONDARY" weatherTag="Rain" DontAnswerCalls="DONT_GENERATE"/></storyModule>)");
  const StoryModule& module = *modules.at(0);
  EXPECT_EQ(module.priority, Priority::MAIN);
  EXPECT_THAT(module.mailSpecification.at(0).dutyDays.days, ElementsAre(1, 3));
  EXPECT_TRUE(module.mailSpecification.at(1).dutyDays.Contains(57));
  EXPECT_FALSE(module.mailSpecification.at(2).dutyDays.Contains(0));
  EXPECT_EQ(module.eventSpecification.at(0).parameters->answers.at(0).value, "yes");
  EXPECT_EQ(module.freegameSpecification->weatherTag, IncidentTagType::Rain);

  for (const char* broken :
       {R"(<storyModule priority="MAIN"/>)", R"(<storyModule><mail dutyDays="1,,2"/></storyModule>)",
        R"(<storyModule><objective dutiesToComplete="soon"/></storyModule>)"})
    EXPECT_THROW(Read(broken), std::invalid_argument) << broken;
  EXPECT_EQ(StoryModuleListData::FromFile("/no/such/list.xml"), nullptr);
}

TEST(ScenariosProgressTest, AMedalIsNeverLowered) {
  ScenariosProgress progress;
  for (const Dificulty won : {Dificulty::NORMAL, Dificulty::HARD, Dificulty::EASY}) progress.Award("flood", won);
  ASSERT_EQ(progress.medals.size(), 1u);
  EXPECT_EQ(progress.FindMedal("flood")->difficulty, Dificulty::HARD);
  EXPECT_EQ(progress.FindMedal("fire"), nullptr);
}

TEST_F(StoryTest, AnObjectiveIsDecidedWhenItsDutiesAreOverUnlessItMayEndEarly) {
  const struct {
    const char* attributes;
    int ticketsPerDuty;
    State afterOne, afterTwo;
  } cases[] = {
      {R"(goalDefinition="5")", 3, State::IN_PROGRESS, State::COMPLETED},
      {R"(goalDefinition="5" goalModifier="targetValue += 100")", 3, State::IN_PROGRESS, State::FAILED},
      {R"(goalDefinition="5")", 9, State::IN_PROGRESS, State::COMPLETED},
      {R"(goalDefinition="5" possibleToFinishEarly="true")", 9, State::COMPLETED, State::COMPLETED},
      {R"(goalDefinition="3" lessThanGoalToComplete="true")", 0, State::IN_PROGRESS, State::COMPLETED},
      {R"(goalDefinition="3" lessThanGoalToComplete="true" possibleToFailEarly="true")", 4, State::FAILED,
       State::FAILED},
      {R"(goalDefinition="0 - 10")", -5, State::IN_PROGRESS, State::COMPLETED},
      {R"(goalDefinition="0 - 10")", -6, State::IN_PROGRESS, State::FAILED},
      {R"(goalDefinition="0")", 0, State::IN_PROGRESS, State::COMPLETED},
      {R"(goalDefinition="0")", 1, State::IN_PROGRESS, State::FAILED},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.attributes);
    StoryModule& module = Start(std::string(R"x(<storyModule id="m">
        <objective id="o" isHidden="true" dutiesToComplete="2" progressCheckFunction="CheckTicketsCash()" )x") +
                                c.attributes + "/></storyModule>");
    PlayDuty(c.ticketsPerDuty);
    EXPECT_EQ(module.objectives[0]->completionState, c.afterOne);
    PlayDuty(c.ticketsPerDuty);
    EXPECT_EQ(module.objectives[0]->completionState, c.afterTwo);
    EXPECT_EQ(engine::NameOf(module.completionState), engine::NameOf(c.afterTwo));
  }
}

TEST_F(StoryTest, ScriptsThatGoRoundOrAddNothingAreLogged) {
  const LogRecord log;
  const StoryModule& module = Start(R"x(<storyModule id="m" actionOnSuccess="objectives += {}"
      actionOnStart="CompletionState = UNKNOWN; ActivateStoryModule(m); CompletionState = UNKNOWN; ActivateStoryModule(m)"/>)x");
  EXPECT_THAT(log.lines, Contains(HasSubstr("Scripts run each other")));
  Module(0).Success();
  EXPECT_THAT(module.objectives, testing::IsEmpty());
}

TEST_F(StoryTest, ObjectivesMeasureTheLevelAndSortByUrgency) {
  for (const char* id : {"ve_polcar", "ve_polvan", "ve_ladder"})
    Level().vehicles.push_back(std::make_shared<VehicleInstance>(id));
  auto objectives = Start(R"x(<storyModule id="m">
    <objective id="later" isHidden="true" startDutyNumber="5"/>
    <objective id="police" isHidden="true" dutiesToComplete="9" goalDefinition="CheckUnitCount(POLICE) + 2" progressCheckFunction="CheckUnitWithBonusCount(TALL)"/>
    <objective id="safe" isHidden="true" dutiesToComplete="4" goalDefinition="0" progressCheckFunction="CheckMembersDeaths()"/>
    <objective id="mission_blackout" dutiesToComplete="9" goalDefinition="1" progressCheckFunction="CheckUnitCount(NAVY)" isHidden="true" showAfterComplete="true"/>
    </storyModule>)x")
                        .objectives;
  LevelDataHelper::FinishMission("mission_blackout");
  LogRecord log;
  PlayDuty();
  EXPECT_THAT(log.lines, Contains(HasSubstr("Script exception at objective of id: mission_blackout")));
  EXPECT_EQ(objectives[1]->CalculateProgress(true), 0.25f);
  EXPECT_EQ(objectives[2]->CalculateProgress(true), 0.25f);
  EXPECT_FALSE(objectives[3]->isHidden);

  std::vector<std::string> order;
  std::ranges::sort(objectives, [](const auto& a, const auto& b) { return GenericObjective::ComesBefore(*a, *b); });
  for (const auto& objective : objectives) order.push_back(objective->id);
  EXPECT_THAT(order, ElementsAre("safe", "police", "mission_blackout", "later"));
}

TEST_F(StoryTest, WhatIsPutOffMayAssignAsMuchAsAnyScriptEachTime) {
  DelayedScript script;
  script.Expression = "id = abcdefghij";
  script.Context = {std::make_shared<StoryModule>()};
  for (int times = 0; times < 1000; ++times) ASSERT_NO_THROW(script.Run());
}

TEST_F(StoryTest, AStoryGoesOnThroughASaveWithWhatItHasPutOff) {
  Level().dutyNumber = 3;
  Start(
      R"x(<storyModule id="first" actionOnStart="Delay(SetCallLevel(7), 1.5); Delay(UpSMLevel(), 0)" actionOnFail="UpSMLevel(); ActivateStoryModule(second)">
      <objective id="o" isHidden="true" startDutyNumber="1" dutiesToComplete="1" goalDefinition="1" progressCheckFunction="CheckTicketsCash()"
                 actionOnFail="Delay(SetAnyCallLimit(CheckTicketsCash() + 1))"/>
      <exec dutyDays="0,1,2" expr="AddCareerPoints(10.5)"/><mail id="never"/></storyModule>
    <storyModule id="second" actionOnStart="Unlock(stage_senior); Unlock('ve_horse,ve_ladder'); Unlock(Dog)"><freegame tier="SECONDARY" SMLevelFloor="9"/></storyModule>)x");
  EXPECT_FALSE(Module(0).Activate());
  std::vector<std::string> announced;
  LevelDataHelper::ObjectiveUpdated.Add(this, [&](const auto& objective) { announced.push_back(objective->id); });
  PlayDuty();
  EXPECT_THAT(announced, ElementsAre("o"));
  SaveAndLoad();
  EXPECT_EQ(Level().allObjectives, Module(0).objectives);
  EXPECT_EQ(Level().currentCallLevel, 0);

  PlayDuty(0);
  EXPECT_EQ(Level().currentCallLevel, 7);
  EXPECT_EQ(Module(0).completionState, CompletionState::FAILED);
  EXPECT_EQ(Level().currentSMLevel, 2);
  EXPECT_EQ(Level().careerPoints, 20);  // a module that has ended doesn't hear the end of that duty
  EXPECT_EQ(Level().progressData->maxUnlockedCareerStage, CareerStage::SENIOR);
  EXPECT_TRUE(Level().progressData->dogUnlock);
  EXPECT_TRUE(Module(1).IsInProgress());
  SaveAndLoad();

  PlayDuty(5);
  EXPECT_EQ(Level().anyCallLimit, 6);
  EXPECT_FALSE(Module(1).IsInProgress());
  EXPECT_THAT(Game().DutyStarted.Subscribers(), testing::Not(Contains(HasSubstr("StoryModule"))));
}

TEST_F(StoryTest, WhatAManagementHasBroughtComesFromTheSave) {
  Start(R"x(<storyModule id="m"><exec mode="MANAGEMENT" dutyDays="*" expr="AddMoney(500)"/>
    <weather dutyDays="*"><scriptedWeather temperature="5"/></weather></storyModule>)x");
  const int money = Level().money;
  Game().StartInManagementDeployment(false);
  Level().weatherData->windSpeed[0] = 99;
  for (int loads = 0; loads < 2; ++loads) {
    SaveAndLoad();
    Game().StartInManagementDeployment(true);
  }
  EXPECT_EQ(Level().money, money + 500);
  EXPECT_EQ(Level().weatherData->windSpeed[0], 99);
}

TEST_F(StoryTest, ADutyGetsTheMailsScheduledForIt) {
  Start(R"(<storyModule id="m"><mail id="mail_goodjob" dutyDays="0"/><mail id="mail_badjob" dutyDays="1"/>
    </storyModule>)");
  Game().StartDuty();
  ASSERT_EQ(Level().mailBox.MailsToSend().size(), 1u);
  EXPECT_EQ(Level().mailBox.MailsToSend()[0].mail->id, "mail_goodjob");
}

TEST_F(StoryTest, ModulesThatDisagreeGetDayAndOnlyOneMakesTheWeather) {
  Start(R"(<storyModule id="dark"><timeOfDay isNight="true" dutyDays="*"/><weather dutyDays="1"/></storyModule>
    <storyModule id="light"><timeOfDay isNight="false" dutyDays="1"/></storyModule>
    <storyModule id="storm"><weather dutyDays="*"/></storyModule>)");
  EXPECT_FALSE(ActivateStoryModule("LIGHT"));
  EXPECT_TRUE(ActivateStoryModule("light"));
  EXPECT_TRUE(ActivateStoryModule("storm"));
  EXPECT_FALSE(Module(2).IsInProgress());
  const auto hasIncidentsOf = [](IncidentTagType time) {
    return LevelDataHelper::GetCurrentWeatherConditions(0).contains(time);
  };
  LevelDataHelper::NewWeather();
  Game().StartInManagementDeployment(true);
  EXPECT_TRUE(Level().isNight && hasIncidentsOf(IncidentTagType::Night));
  LogRecord log;
  PlayDuty();
  EXPECT_TRUE(!Level().isNight && hasIncidentsOf(IncidentTagType::Day));
  EXPECT_THAT(log.lines, Contains(HasSubstr("light want to set diffrent time of day then sm dark")).Times(1));
}

TEST_F(StoryTest, FreePlayOffersWhatThePlayerAllowsAndTheLevelIsReadyFor) {
  Level().storyModulesList = Read(R"x(<storyModule id="off"><freegame/></storyModule>
    <storyModule id="rich"><freegame ActiveIf="CheckBudget() > 1000000"/></storyModule>
    <storyModule id="broken"><freegame ActiveIf="Nothing()"/></storyModule>)x");
  LevelDataHelper::StoryModuleCustomize(Level(), {{"off", true}, {"unknown", true}});
  EXPECT_FALSE(Module(0).ExecuteActiveIf());
  EXPECT_FALSE(Module(1).ExecuteActiveIf());
  EXPECT_TRUE(Module(2).ExecuteActiveIf());
  Level().money = 2'000'000;
  EXPECT_TRUE(Module(1).ExecuteActiveIf());
}

}  // namespace
}  // namespace corvantis
