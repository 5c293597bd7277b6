#include "ui/menus/loading/tipsmanager.h"

#include <random>

#include "config/config.h"
#include "config/playerconfig.h"
#include "core/audio/buttonassignment.h"
#include "core/text/lxmanager.h"
#include "engine/base/clock.h"
#include "engine/files/folders.h"
#include "engine/files/names.h"
#include "engine/input/input.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/controls/button.h"
#include "engine/video/videoplayer.h"
#include "ui/toolkit/fade.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/swipemanager.h"

namespace corvantis {
namespace {

// The classic controls give some orders otherwise.
std::string DescriptionKeyFor(const TipDefinition& tip, MobileControlsType controls) {
  const std::string classic = tip.DescriptionKey() + "_classic";
  std::string text;
  return controls == MobileControlsType::Classic && LXManager::TryGet(classic, text) ? classic : tip.DescriptionKey();
}

}  // namespace

void TipsManager::Describe(engine::Members<TipsManager>& m) {
  using T = TipsManager;
  m.Base<Component>()("tip", &T::tip_)("videoPlayer", &T::videoPlayer_);
  m("panelIndicatorTemplate", &T::panelIndicatorTemplate_);
}
REGISTER_TYPE(TipsManager);

void TipsManager::Started() {
  library_ = TipLibrary::Shipped();
  if (library_.tips.empty()) return Object().SetActive(false);
  ButtonAssignment::Assign(Part<engine::Button>(Object(), "nextButton"), [this] { NextTip(); });
  ButtonAssignment::Assign(Part<engine::Button>(Object(), "previousButton"), [this] { PreviousTip(); });
  SwipeManager& swipes = Object().Add<SwipeManager>();
  swipes.OnSwipeLeft.Add(this, &TipsManager::NextTip);
  swipes.OnSwipeRight.Add(this, &TipsManager::PreviousTip);
  ShowTip(FirstTip());
}

void TipsManager::Update() {
  if (engine::Input::Current().WasKeyPressed(engine::keys::RIGHT)) NextTip();
  if (engine::Input::Current().WasKeyPressed(engine::keys::LEFT)) PreviousTip();
}

// A new player gets the first one. Otherwise the time of day decides: screens take nothing from the game's chance.
size_t TipsManager::FirstTip() const {
  if (std::exchange(Config::instance().playerConfig.firstTipShown, true))
    return std::mt19937_64(engine::TheClock().Now().time_since_epoch().count())() % library_.tips.size();
  Config::instance().SavePlayerConfig();
  return 0;
}

void TipsManager::ShowTip(size_t index) {
  lastTipIdx_ = index;
  const TipDefinition& tip = library_.tips[index];
  SetText(Object(), "tipTitle", tip.TitleKey());
  SetText(Object(), "tipDescription", DescriptionKeyFor(tip, Config::instance().playerConfig.preferredControlsType));
  const auto dots = Repeat(*panelIndicatorTemplate_, library_.tips.size());
  for (engine::SceneObject* dot : dots) Part(*dot, "selected").SetActive(dot == dots[index]);

  videoPlayer_->Play(engine::PathBelow(engine::GameFolders().data, "Films/Tips/" + tip.video + ".ogv"));
}

void TipsManager::Page(size_t by) {
  if (library_.tips.empty() || isChanging_) return;
  StartRoutine(ChangeTip((lastTipIdx_ + by) % library_.tips.size()));
}

engine::Routine TipsManager::ChangeTip(size_t index) {
  isChanging_ = true;
  co_await Fade(tip_, 0, "tooltip");
  ShowTip(index);
  co_await Fade(tip_, 1, "tooltip");
  isChanging_ = false;
}

}  // namespace corvantis
