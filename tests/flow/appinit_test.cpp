#include "flow/appinit.h"

#include <gmock/gmock.h>

#include "core/text/lxmanager.h"
#include "engine/files/file.h"
#include "model/catalogue/gamecontent.h"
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

}  // namespace
}  // namespace corvantis
