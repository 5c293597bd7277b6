// The ways into a game.
#include <gmock/gmock.h>

#include "config/gameconfig.h"
#include "content/people/persondetails.h"
#include "engine/files/file.h"
#include "flow/start/startnewcampaign.h"
#include "flow/start/startonnewcityarea.h"
#include "flow/start/startscenario.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/saves/gamesaves.h"
#include "map/records/builtincities.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"
#include "story/storymodule.h"
#include "support/startedgame.h"

namespace corvantis {
namespace {

using LevelDataHelper::Level;

struct StartTest : testing::Test, StartedGame {
  StartTest() : StartedGame({}, Screens::NONE) {}

  void Start(std::shared_ptr<StartGameStrategy> strategy) {
    StartGame(std::move(strategy));
    EnterGame();
  }

  const std::shared_ptr<DistrictsData> city = BuiltinCities::ReadDistricts("oswego");
  const std::shared_ptr<DistrictsData> part = city->WithAreas({city->areas[0], city->areas[1]});
};

TEST_F(StartTest, AFreeGameReachesManagementWelcomedAndSaved) {
  const auto strategy = std::make_shared<StartOnNewCityArea>(part, city, CareerStage::MIDDLE);
  strategy->neighbourCosts = {2, 3};
  Start(strategy);
  EXPECT_EQ(GameManager::instance->gameMode, GameMode::MANAGEMENT);
  EXPECT_EQ(Level().dutiesFromStartingStage, 3);
  EXPECT_EQ(Level().distictNeighberCostMin, 2);
  EXPECT_EQ(Level().distictNeighberCostMax, 10);
  EXPECT_THAT(Level().mails, testing::Not(testing::IsEmpty()));
  EXPECT_THAT(Level().buyableMembers, testing::Not(testing::IsEmpty()));
  EXPECT_THAT(GameSaves::TryLoadSaveData(), testing::SizeIs(1));
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(StartTest, ANewCampaignReplacesTheOldOneOnlyOnceItHasLoaded) {
  Start(std::make_shared<StartNewCampaign>("oswego", part, city));
  EXPECT_EQ(Level().campaignData.daughter->surname, Level().player->surname);
  Level().money = 77, Level().dutyNumber = 3;
  GameSaves::Autosave();

  StartGame(std::make_shared<StartNewCampaign>("oswego", part, city));
  Frames(3);
  ReturnToMenu();
  Frames(2);
  LoadSave(GameSaves::GetSavePath(GameSaves::GetAutoSaveName("oswego")), false);
  EnterGame();
  EXPECT_EQ(Level().money, 77);

  Start(std::make_shared<StartNewCampaign>("oswego", part, city));
  const std::vector<SaveData> saves = GameSaves::NewestFirst();
  ASSERT_EQ(saves.size(), 1u);
  EXPECT_EQ(saves[0].dutyNumber, 0);
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(StartTest, AScenarioTakesTheFilesOfItsDifficultyOrThePlainOnes) {
  const std::filesystem::path files = folder.Path() / "sc_test";
  engine::WriteFile(files / "levelData_easy.json", R"({"money": 111})");
  engine::WriteFile(files / "levelData_hard.json", "{");
  engine::WriteFile(files / "levelData.json", R"({"money": 222})");
  engine::WriteFile(files / "devConfig.json", R"({"game": {"dutyTime": 600}})");
  engine::WriteFile(files / "storyModules_scenario.xml", R"(<data><storyModule id="sm_scenario"/>
      <storyModule id="sm_scenario_easy"/><storyModule id="sm_scenario_hard"/></data>)");
  for (const auto& [difficulty, money] : {std::pair{Dificulty::EXPERT, 111}, {Dificulty::HARD, 222}}) {
    const ScenarioData data{
        .id = "sc_test", .districtsData = city, .scenarioDirectoryPath = files, .dificulty = difficulty};
    Start(std::make_shared<StartScenario>(data, part));
    EXPECT_EQ(Level().money, money);
    EXPECT_FALSE(Level().storyModulesList[1]->IsInProgress());
    EXPECT_TRUE(Level().storyModulesList[2]->IsInProgress());
  }

  LoadSave(GameSaves::GetLastSavePath().value(), false);
  EnterGame();
  EXPECT_EQ(Config::instance().devConfig.game->dutyTime, 600);
  EXPECT_EQ(Level().districtsData->areas[0]->CareerPoints(), 1);
  EXPECT_EQ(Level().districtsData->areas[1]->CareerPoints(), 0);
}

TEST_F(StartTest, WithoutServersARandomDistrictComesFromAnInstalledCity) {
  StartOnRandomDistrict();
  RunUntil([] { return SceneLoader::instance->IsLoading(); });
  EnterGame();
  EXPECT_THAT(Level().districtsData->areas, testing::SizeIs(1));
  EXPECT_GT(Level().neighboursData->areas.size(), 1u);
}

TEST_F(StartTest, AStrategyThatFailsEndsInTheMenuWithAMessage) {
  struct Failing : StartGameStrategy {
    void InitializeManagement() override { throw std::runtime_error("no level"); }
  };
  EXPECT_THROW(Start(std::make_shared<Failing>()), std::runtime_error);
  Frames(2);
  EXPECT_FALSE(SceneLoader::instance->IsLoading());
  EXPECT_EQ(TextOf("text"), "This city couldn't be opened.");
}

}  // namespace
}  // namespace corvantis
