/*
 * Checks the lists of a running level, how a new game takes over the menu's choices, and how a
 * short save is completed. The menu's choices are one shared instance, which starting a game
 * empties again.
 */
#include "model/level/leveldata.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "model/level/leveldatahelper.h"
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
  static std::shared_ptr<LevelData> NewGame() {
    return LevelDataHelper::Init(RunningLevel::OneDistrict(), RunningLevel::OneDistrict());
  }

  RunningLevel game;
  LevelData& level = game.Level();
  MenuChoices& choices = MenuChoices::instance();
};

TEST_F(LevelDataTest, ReserveHoldsMembersWithoutASquadThenDispatchers) {
  // The squad's members must not turn up in the reserve. The dispatcher is added before the medic,
  // yet comes last.
  AddSquads(1);
  const auto dispatcher = level.dispatchers.emplace_back(std::make_shared<Dispatcher>());
  const auto medic = level.members.emplace_back(NewTeamMember(MemberType::MEDIC));
  EXPECT_THAT(level.ReserveMembers(), ElementsAre(medic, dispatcher));
  EXPECT_THAT(level.ReserveVehicles(), ElementsAre());
}

TEST_F(LevelDataTest, CheckFindsMembersOfALostSquad) {
  AddSquads(2);
  // This pointer keeps the squad alive once it has left the list, so that its members can still be
  // counted; each must give one log line.
  const auto lost = level.squads.back();
  level.squads.pop_back();
  const LogRecord log;
  TheGame().CheckLevel();
  EXPECT_THAT(log.lines, testing::Each(testing::HasSubstr("not in squadsList")));
  EXPECT_EQ(log.lines.size(), lost->members.size());
}

TEST_F(LevelDataTest, NewGameTakesTheMenusChoicesOnce) {
  choices = {
      .DifficultySelected = Dificulty::HARD, .freeGameCitySugestionOsmId = 77, .Namee = "Ada", .LastName = "Roe"};
  const auto first = NewGame(), second = NewGame();
  EXPECT_EQ(first->dificulty, Dificulty::HARD);
  EXPECT_EQ(first->freeGameCitySugestionOsmId, 77);
  EXPECT_EQ(first->player->fullName, "Ada Roe");
  EXPECT_EQ(first->boss->hatType, HatType::DISPATCHER);
  EXPECT_TRUE(first->callGenerator);
  // The first game has used up the choices, so the second must not start in the same city or under
  // the same name.
  EXPECT_EQ(second->freeGameCitySugestionOsmId, std::nullopt);
  EXPECT_EQ(second->NamePersonFreeGame, "");
}

TEST_F(LevelDataTest, LabelOfAFieldIsNoName) {
  choices = {.Namee = "FIRST name", .LastName = "Roe"};
  // One field that still holds its label empties the whole name, though the last name is filled
  // in.
  EXPECT_EQ(NewGame()->NamePersonFreeGame, "");
}

TEST_F(LevelDataTest, ShortSavesGetTheirNeighboursBack) {
  const auto saved = game.Game().levelData;
  saved->createShortsSaveWitchOutBounds = true;
  EXPECT_FALSE(LevelDataHelper::Init(saved)) << "neither the campaign nor a city that was searched for";
  // A short save needs a city name to find the neighbours' bounds by, and a name that leads to no
  // city is refused too.
  saved->campaignData = {.isCampaignPlay = true, .campaignCityName = "../nowhere"};
  EXPECT_FALSE(LevelDataHelper::Init(saved));
  saved->campaignData.campaignCityName = "oswego";
  ASSERT_TRUE(LevelDataHelper::Init(saved));
  EXPECT_FALSE(saved->neighboursData->areas.at(0)->bounds.empty());
  EXPECT_EQ(saved->districtsData->name, "Testville");
}

}  // namespace
}  // namespace corvantis
