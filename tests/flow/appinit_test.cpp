#include "flow/appinit.h"

#include <gmock/gmock.h>

#include "calendar/timecontroller.h"
#include "catalogue/gamecontent.h"
#include "config/playerconfig.h"
#include "core/text/lxmanager.h"
#include "engine/files/file.h"
#include "flow/gameflow.h"
#include "support/logrecord.h"
#include "support/playedgame.h"

namespace corvantis {
namespace {

class AppInitTest : public testing::Test, protected PlayedGame {
 protected:
  ~AppInitTest() override { GameContent::instance() = {}; }

  void StartWith(const std::string& playerFile) {
    engine::WriteFile(folder / "Config/playerConfig.json", playerFile);
    Config::instance().Load();
    AppInit::OnBeforeSceneLoadRuntimeMethod();
  }
  bool FileSaysClean() {
    Config::instance().Load();
    return Config::instance().playerConfig.wasCleanExit;
  }
};

TEST_F(AppInitTest, TheFileSaysNotCleanUntilTheGameQuits) {
  StartWith(R"({"preferredLanguage": "de-DE"})");
  EXPECT_EQ(LXManager::CurrentLocSet(), "de-DE");
  EXPECT_EQ(AppInit::instance->LastExitStatus, "clean");
  EXPECT_EQ(AppInit::instance->CountOnBeforeSceneLoadRuntimeMethod, 14);
  EXPECT_FALSE(FileSaysClean());
  application.Quitting();
  EXPECT_TRUE(FileSaysClean());
}

TEST_F(AppInitTest, WithoutALanguageTheGameSpeaksEnglish) {
  StartWith(R"({"preferredLanguage": null})");
  EXPECT_EQ(Config::instance().playerConfig.preferredLanguage, "en-US");
  EXPECT_EQ(LXManager::CurrentLocSet(), "en-US");
}

TEST_F(AppInitTest, AMachinesLanguageThatTheGameLacksIsNoError) {
  const LogRecord log;
  StartWith(R"({"preferredLanguage": "fr-FR"})");
  EXPECT_EQ(LXManager::CurrentLocSet(), "en-US");
  EXPECT_THAT(log.lines, testing::Not(testing::Contains(testing::HasSubstr("language file"))));
}

TEST_F(AppInitTest, ACrashIsNoticedByTheNextStart) {
  StartWith(R"({"wasCleanExit": false})");
  EXPECT_EQ(AppInit::instance->LastExitStatus, "dirty");
}

TEST_F(AppInitTest, RunningAgainReportsNoCrashAndHooksNothingTwice) {
  StartWith("{}");
  const auto quitting = application.Quitting.Subscribers(), sceneLoaded = application.world.SceneLoaded.Subscribers();
  AppInit::OnBeforeSceneLoadRuntimeMethod();
  EXPECT_TRUE(AppInit::instance->OnBeforeSceneLoadRuntimeMethodSecondTimeWas);
  EXPECT_EQ(AppInit::instance->LastExitStatus, "clean");
  EXPECT_EQ(application.Quitting.Subscribers(), quitting);
  EXPECT_EQ(application.world.SceneLoaded.Subscribers(), sceneLoaded);
}

TEST_F(AppInitTest, AFailureEndsTheStepsAndASecondRunMakesUpForThem) {
  StartWith("{}");
  AppInit::instance->Object().Destroy();
  Frames(1);
  GameContent::instance() = {};
  const engine::Folders folders = engine::SetGameFolders({folder / "no data", folder.Path()});
  const LogRecord log;
  AppInit::OnBeforeSceneLoadRuntimeMethod();
  EXPECT_THAT(log.lines, testing::Contains("try catch app init"));
  EXPECT_EQ(AppInit::instance->CountOnBeforeSceneLoadRuntimeMethod, 5);
  EXPECT_THAT(AppInit::instance->ErrorOnBeforeSceneLoadRuntimeMethod, testing::HasSubstr("vehicleTypes.xml"));
  EXPECT_EQ(AppInit::instance->LastExitStatus, "unknown");

  engine::SetGameFolders(folders);
  AppInit::OnBeforeSceneLoadRuntimeMethod();
  EXPECT_EQ(AppInit::instance->CountOnBeforeSceneLoadRuntimeMethod, 14);
  EXPECT_EQ(AppInit::instance->ErrorOnBeforeSceneLoadRuntimeMethod, "");
}

TEST_F(AppInitTest, WhoStillListensToTheClockInTheMenuIsNamed) {
  struct Leftover : engine::Subscriber {
  } leftover;
  StartWith("{}");
  TimeController::TimeSpeedChanged.Add(&leftover, [](TimeSpeeds) {});
  const LogRecord log;
  application.world.SceneLoaded(GAME_SCENE, engine::LoadMode::SINGLE);
  EXPECT_THAT(log.lines, testing::IsEmpty());
  application.world.SceneLoaded(MENU_SCENE, engine::LoadMode::SINGLE);
  EXPECT_THAT(log.lines, testing::ElementsAre(testing::EndsWith("Leftover is hooked into TimeSpeedChanged event")));
}

}  // namespace
}  // namespace corvantis
