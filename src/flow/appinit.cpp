#include "flow/appinit.h"

#include <algorithm>

#include "catalogue/assets/assettablelibrary.h"
#include "catalogue/gamecontent.h"
#include "catalogue/mods.h"
#include "config/cityconfig.h"
#include "config/config.h"
#include "config/playerconfig.h"
#include "config/technicalconfig.h"
#include "core/geo/metricunits.h"
#include "core/text/commonlanguages.h"
#include "core/text/lxmanager.h"
#include "engine/app/application.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "engine/jobs/jobs.h"
#include "flow/gameflow.h"
#include "flow/modcheck.h"
#include "flow/playeroptions.h"
#include "flow/reports/recentlog.h"
#include "flow/verifyhandlers.h"
#include "level/saves/gamesaves.h"
#include "mods/modsloader.h"
#include "mods/startrecord.h"
#include "services/analytics/analyticstracker.h"
#include "services/pushnotificationmanager.h"
#include "ui/toolkit/popupwindow.h"

namespace corvantis {
namespace {

void SetCleanExit(bool clean) {
  Config::instance().playerConfig.wasCleanExit = clean;
  Config::instance().SavePlayerConfig();
}

// The first start takes the machine's language, which the game may not speak.
void SetLanguage(const std::string& code) {
  const bool isSpoken = std::ranges::count(LXManager::GetLanguageFiles(), code, &LanguageFile::code) > 0;
  if (!isSpoken) engine::Log("The game has no texts for " + code + " and speaks English");
  LXManager::SetCurrentLocSet(isSpoken ? code : CommonLanguages::EN_US);
}

void AskForMods() {
  PopUp question{.text = LXManager::Get("text.menu.modsLeftOutForSomeReason"),
                 .confirmationEvent = StartRecord::TakeModsBack,
                 .confirmationText = "text.menu.readModsAgain",
                 .cancelText = "text.menu.leaveModsOut"};
  if (const std::string& mod = StartRecord::stoppedAt; !mod.empty()) {
    question.text = LXManager::GetFormat("text.menu.modsLeftOut", mod);
    question.thirdText = ModsLoader::ModsPath() / mod;
  }
  PopUpWindow::CreatePopUpWindow(std::move(question));
}

}  // namespace

void AppInit::OnBeforeSceneLoadRuntimeMethod() {
  if (instance) {
    instance->OnBeforeSceneLoadRuntimeMethodSecondTimeWas = true;
    engine::LogError("OnBeforeSceneLoadRuntimeMethodWas second time");
  } else {
    engine::World::Current().Create("AppInit").Add<AppInit>();
  }
  try {
    instance->RunSteps();
  } catch (const std::exception& failure) {
    engine::LogError("try catch app init");
    engine::LogError(std::string("try catch app init e.Message=") + failure.what());
    instance->ErrorOnBeforeSceneLoadRuntimeMethod = failure.what();
    engine::LogException(failure);
  }
}

void AppInit::InitializeSingleton() {
  engine::World& world = engine::World::Current();
  world.KeepAcrossScenes(Object());
  world.Create("RecentLog").Add<RecentLog>();
  world.Create("AnalyticsTracker").Add<AnalyticsTracker>();
  PushNotificationManager::InitializePushNotification();
}

void AppInit::RunSteps() {
  int& count = CountOnBeforeSceneLoadRuntimeMethod = 1;
  ErrorOnBeforeSceneLoadRuntimeMethod.clear();
  const Config& config = Config::instance();
  MetricUnits::SetQuadSize(config.devConfig.cityGeometry->quadSize);
  LoadMods();
  SetLanguage(config.playerConfig.preferredLanguage);
  count = 2;
  LXManager::ShowMissingKeys = config.devConfig.validation->showMissingLocalizationKeys;
  count = 5;
  GameContent::instance().LoadAllTypes();
  if (!AssetTableLibrary::instance) {
    engine::World::Current().Create("AssetTableLibrary").Add<AssetTableLibrary>();
    CheckMods();
  }
  count = 7;
  auto& sceneLoaded = engine::World::Current().SceneLoaded;
  sceneLoaded.RemoveAll(this);
  sceneLoaded.Add(this,
                  [this](const std::string& scene, engine::LoadMode) { StartRoutine(EndStart(scene == MENU_SCENE)); });
  if (config.devConfig.debuggingConfig->VerifyEventHandlers) sceneLoaded.Add(this, VerifyHandlersInMenu);
  count = 10;
  if (LastExitStatus == "unknown") RecordStart();
  StartRecord::AllRead();
  count = 14;
}

// The file says "not clean" for as long as the game runs, so that a crash leaves it so.
void AppInit::RecordStart() {
  LastExitStatus = Config::instance().playerConfig.wasCleanExit ? "clean" : "dirty";
  SetCleanExit(false);
  engine::Jobs::Current().Post([folder = engine::GameFolders().user] { engine::RemoveHalfWritten(folder); });
  GameSaves::SaveFailed.Add(this, [] { PopUpWindow::CreateNotice(LXManager::Get("text.descriptions.saveFailed")); });
  engine::Application::Current()->Quitting.Add(this, &AppInit::Quit);
}

// Scripts may open a game before there was a menu.
engine::Routine AppInit::EndStart(bool inMenu) {
  constexpr int DRAWN = 3;  // frames; only then have all texts and pictures found their places
  for (int frame = 0; frame < DRAWN; ++frame) co_await engine::NextFrame();
  StartRecord::ReachedMenu();
  if (inMenu && StartRecord::leavesModsOut && !std::exchange(askedForMods_, true)) AskForMods();
}

void AppInit::Quit() {
  StartRecord::ReachedMenu();  // or the player has left before it came
  StoreWindowMode();
  SetCleanExit(true);
}

}  // namespace corvantis
