#include "level/leveldata.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "level/leveldatahelper.h"
#include "level/menuchoices.h"
#include "staff/dispatcher.h"
#include "staff/occupations.h"
#include "staff/squad.h"
#include "support/centre.h"
#include "support/logrecord.h"

namespace corvantis {
namespace {

using testing::ElementsAre;

class LevelDataTest : public testing::Test {
 protected:
  static std::shared_ptr<LevelData> NewGame(const MenuChoices& choices) {
    return LevelDataHelper::Init(RunningLevel::OneDistrict(), RunningLevel::OneDistrict(), choices);
  }

  RunningLevel game;
  LevelData& level = game.Level();
};

TEST_F(LevelDataTest, ReserveHoldsMembersWithoutASquadThenDispatchers) {
  AddSquads(1);
  const auto dispatcher = level.dispatchers.emplace_back(std::make_shared<Dispatcher>());
  const auto medic = level.members.emplace_back(NewTeamMember(MemberType::MEDIC));
  EXPECT_THAT(level.ReserveMembers(), ElementsAre(medic, dispatcher));
  EXPECT_THAT(level.ReserveVehicles(), ElementsAre());
}

TEST_F(LevelDataTest, CheckFindsMembersOfALostSquad) {
  AddSquads(2);
  const auto lost = level.squads.back();
  level.squads.pop_back();
  const LogRecord log;
  TheGame().CheckLevel();
  EXPECT_THAT(log.lines, testing::Each(testing::HasSubstr("not in squadsList")));
  EXPECT_EQ(log.lines.size(), lost->members.size());
}

TEST_F(LevelDataTest, ANewGameFollowsTheMenusChoices) {
  const auto chosen = NewGame({.DifficultySelected = Dificulty::HARD,
                               .freeGameCitySugestionOsmId = 77,
                               .Namee = "Ada",
                               .LastName = "Roe",
                               .DayTimeCustomize = std::chrono::local_days(std::chrono::year(2024) / 11 / 2),
                               .Enable911Calls = true,
                               .AnswerCalls = false});
  EXPECT_EQ(chosen->dificulty, Dificulty::HARD);
  EXPECT_EQ(chosen->freeGameCitySugestionOsmId, 77);
  EXPECT_EQ(chosen->player->fullName, "Ada Roe");
  EXPECT_EQ(chosen->boss->hatType, HatType::DISPATCHER);
  EXPECT_EQ(std::pair(chosen->monthFreeGameCustomize, chosen->dayFreeGameCustomize), std::pair(11, 2));
  EXPECT_TRUE(chosen->are991CallsEnable && !chosen->answerCalls && chosen->forceAreaExpand);
  EXPECT_TRUE(chosen->callGenerator);
}

TEST_F(LevelDataTest, LabelOfAFieldIsNoName) {
  EXPECT_EQ(NewGame({.Namee = "FIRST name", .LastName = "Roe"})->NamePersonFreeGame, "");
}

TEST_F(LevelDataTest, ShortSavesGetTheirNeighboursBack) {
  const auto saved = game.Game().levelData;
  saved->createShortsSaveWitchOutBounds = true;
  EXPECT_FALSE(LevelDataHelper::Init(saved)) << "neither the campaign nor a city that was searched for";
  saved->campaignData = {.isCampaignPlay = true, .campaignCityName = "../nowhere"};
  EXPECT_FALSE(LevelDataHelper::Init(saved));
  saved->campaignData.campaignCityName = "oswego";
  ASSERT_TRUE(LevelDataHelper::Init(saved));
  EXPECT_FALSE(saved->neighboursData->areas.at(0)->bounds.empty());
  EXPECT_EQ(saved->districtsData->name, "Testville");
}

}  // namespace
}  // namespace corvantis
