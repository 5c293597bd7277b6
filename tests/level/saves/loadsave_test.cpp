// Loading as the player meets it.
#include <gmock/gmock.h>

#include "catalogue/gamecontent.h"
#include "city/cityarea.h"
#include "core/text/lxmanager.h"
#include "engine/files/file.h"
#include "flow/appinit.h"
#include "flow/gameflow.h"
#include "game/gamemanager.h"
#include "level/economy/account.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/saves/gamesaves.h"
#include "level/weatherforecast.h"
#include "staff/squad.h"
#include "staff/vehicleinstance.h"
#include "support/playedgame.h"
#include "ui/toolkit/popupwindow.h"

namespace corvantis {
namespace {

using namespace GameSaves;

// Each test starts in the menu with no city loaded, then saves, spoils and loads games through the
// calls and buttons that a player's choices lead to.
class LoadSaveTest : public testing::Test, public PlayedGame {
 protected:
  LoadSaveTest() {
    AppInit::OnBeforeSceneLoadRuntimeMethod();
    DefineScenes(Screens::NONE);
    ReturnToMenu();
    Frames(2);
  }
  // The content is a single shared instance that outlives the test, so it is emptied for the next
  // one.
  ~LoadSaveTest() override { GameContent::instance() = {}; }

  // Loading goes on over several frames. The manager is missing in the menu, so it is tested
  // before its mode.
  void WaitForCity() {
    RunUntil([] { return GameManager::instance && GameManager::instance->gameMode == GameMode::MANAGEMENT; });
  }
  // Gives the window time to appear. Without one the text is empty, and the expectation fails
  // instead of a null pointer being followed.
  std::string PopUpText() {
    Wait(1);
    const auto* window = application.world.Find<PopUpWindow>();
    return window ? window->Object().Find("text")->Get<engine::Text>()->GetText() : "";
  }

  const std::filesystem::path damaged = GetSavePath("Save_damaged"), backup = GetSaveDirectory() / BACKUP_FILE;
  const std::string sorry = "This saved game can't be loaded.";
};

TEST_F(LoadSaveTest, BackupStandsInForAGameThatCantBeContinued) {
  StartInBuiltinCity("oswego");
  WaitForCity();
  const int income = LevelDataHelper::GetIncomes();
  // A city with 2 career points would bring 7000 + 7600 = 14600.
  EXPECT_EQ(income, 7000 + 3800 * GameManager::instance->cityArea->CareerPoints());
  // The odd sum and the -7 degrees below mark this state, so that it can be told from a fresh city
  // when it comes back from the backup.
  LevelDataHelper::Level().money = 4321;
  LevelDataHelper::Level().weatherData = std::make_shared<WeatherForecast>(WeatherForecast{.temperature = {-7}});
  Autosave();
  ReturnToMenu();
  Frames(2);

  const std::filesystem::path save = GetLastSavePath().value();
  LoadSave(save, true);
  WaitForCity();
  GameManager::instance->StartDuty();
  ReturnToMenu();
  Frames(2);
  // Writing still under way could otherwise replace the broken text put there next.
  FinishWriting();
  // An opened brace alone is not valid JSON, so reading the save must fail.
  engine::WriteFile(save, "{");

  LoadSave(save, false);
  EXPECT_EQ(PopUpText(), sorry) << "the list of saves offers no backup";
  Click("confirmationButton");
  // The same broken file, but with true the player is offered the backup and has to confirm it
  // before the city loads.
  LoadSave(save, true);
  EXPECT_THAT(PopUpText(), testing::HasSubstr("backup"));
  Click("confirmationButton");
  WaitForCity();
  EXPECT_EQ(LevelDataHelper::Level().money, 4321);
  EXPECT_EQ(LevelDataHelper::GetIncomes(), income);
  // Stops here if no weather was restored, as the next line looks into it.
  ASSERT_TRUE(GameManager::instance->weather);
  EXPECT_EQ(GameManager::instance->weather->temperature[0], -7);
  EXPECT_FALSE(LevelDataHelper::Level().FomContinue) << "the backup must not be replaced";
}

TEST_F(LoadSaveTest, AMissingModIsToldBeforeItsVehiclesAreLost) {
  StartInBuiltinCity("oswego");
  WaitForCity();
  const size_t squads = LevelDataHelper::Level().squads.size();
  // No vehicle type has this id, just as if the mod that brought it were gone.
  LevelDataHelper::Level().squads.front()->vehicle->ofTypeId = "ve_from_a_mod";
  Autosave();
  ReturnToMenu();
  Frames(2);

  LoadSave(GetLastSavePath().value(), true);
  EXPECT_THAT(PopUpText(), testing::HasSubstr("ve_from_a_mod"));
  Click("cancelButton");
  Frames(2);
  // Cancelling leaves the player in the menu, with the save still there to be loaded again below.
  EXPECT_FALSE(GameManager::instance);
  LoadSave(GetLastSavePath().value(), true);
  // Called only for its wait, so that the window is up before its button is clicked.
  PopUpText();
  Click("confirmationButton");
  WaitForCity();
  // After the player agrees, the one squad with the unknown vehicle is dropped and the others
  // stay.
  EXPECT_EQ(LevelDataHelper::Level().squads.size(), squads - 1);
}

TEST_F(LoadSaveTest, PlayerStaysInTheMenuAndIsTold) {
  // It can be read, but its neighbours can't be had again.
  engine::WriteFile(damaged, R"({"districtsData": {"areas": [{"bounds": [{"x": [0], "y": [0]}]}]},
                                   "createShortsSaveWitchOutBounds": true})");
  LoadSave(damaged, true);
  EXPECT_EQ(PopUpText(), sorry);
  Click("confirmationButton");

  // This backup is valid JSON, but its only area is null, so parsing alone would not turn it down.
  engine::WriteFile(backup, R"({"districtsData": {"areas": [null]}})");
  LoadSave(damaged, true);
  EXPECT_THAT(PopUpText(), testing::HasSubstr("backup"));
  Click("confirmationButton");
  // Two windows come in turn: the offer of the backup, then, once confirmed, the same apology as
  // for the save itself.
  EXPECT_EQ(PopUpText(), sorry) << "the backup is checked like any save";
  EXPECT_FALSE(GameManager::instance);
}

}  // namespace
}  // namespace corvantis
