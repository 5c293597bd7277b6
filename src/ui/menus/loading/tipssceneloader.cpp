#include "ui/menus/loading/tipssceneloader.h"

#include "core/audio/buttonassignment.h"
#include "engine/base/clock.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/bar.h"
#include "engine/ui/graphics/text.h"
#include "flow/sceneloader.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "map/loading/loadingprogress.h"
#include "map/records/districtsdata.h"
#include "ui/menus/saves/savedgametag.h"
#include "ui/toolkit/fade.h"

namespace corvantis {

void TipsSceneLoader::Describe(engine::Members<TipsSceneLoader>& m) {
  using T = TipsSceneLoader;
  m.Base<Component>()("city", &T::city_)("details", &T::details_)("loadingInfo", &T::loadingInfo_);
  m("loadingBar", &T::loadingBar_)("startButton", &T::startButton_)("cancelButton", &T::cancelButton_);
}
REGISTER_TYPE(TipsSceneLoader);

void TipsSceneLoader::Started() {
  ButtonAssignment::Assign(*startButton_, [] { SceneLoader::instance->HideLoader(); });
  ButtonAssignment::Assign(*cancelButton_, [] { ReturnToMenu(); });
  if (!LevelDataHelper::GetLevelData()) return;  // the start has failed, and the menu comes next
  ShowLevel();
  StartRoutine(Run());
}

engine::Routine TipsSceneLoader::Run() {
  const SceneLoader& loader = *SceneLoader::instance;
  for (; loader.IsLoading() && !loader.CanActivate(); co_await engine::NextFrame()) ShowProgress();
  if (loader.IsLoading()) SwapCancelStartButtons();
  while (loader.IsLoading()) co_await engine::NextFrame();

  auto& group = Object().Add<engine::CanvasGroup>();
  group.SetCatchesPointer(false);
  engine::Input::Current().Focus(nullptr);
  co_await Fade(&group, 0);
  Object().Destroy();
}

void TipsSceneLoader::ShowLevel() {
  const LevelData& level = LevelDataHelper::Level();
  city_->SetText(level.districtsData->LocalizedName());
  details_->SetText(KindAndDuty(level.isScenario, level.campaignData.isCampaignPlay, level.dutyNumber));
}

// The bar never jumps: it takes a second at least from end to end.
void TipsSceneLoader::ShowProgress() {
  loadingInfo_->SetText(LoadingProgress::Stage());
  loadingBar_->SetFilled(
      engine::MoveTowards(loadingBar_->Filled(), LoadingProgress::Percent() / 100, engine::TheClock().FrameTime()));
}

void TipsSceneLoader::SwapCancelStartButtons() {
  loadingBar_->SetFilled(1);
  loadingInfo_->SetKey("text.menu.ready");
  cancelButton_->Object().SetActive(false);
  startButton_->Object().SetActive(true);
  engine::Input::Current().Focus(startButton_);
}

}  // namespace corvantis
