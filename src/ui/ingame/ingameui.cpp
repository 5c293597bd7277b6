#include "ui/ingame/ingameui.h"

#include <algorithm>

#include "engine/ui/canvasgroup.h"
#include "engine/ui/graphics/box.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/screen.h"
#include "flow/cameramanager.h"
#include "game/gamemanager.h"
#include "ui/state/managementcontroller.h"
#include "ui/toolkit/camera/gamecamera.h"
#include "ui/toolkit/fade.h"

namespace corvantis {

void InGameUI::Describe(engine::Members<InGameUI>& m) {
  m.Base<Component>()("screen", &InGameUI::screen_)("panels", &InGameUI::panels_);
  m("freeMap", &InGameUI::freeMap_)("seenMap", &InGameUI::seenMap_)("gap", &InGameUI::gap_);
}
REGISTER_TYPE(InGameUI);

void InGameUI::InitializeSingleton() {
  CameraManager::instance->gameCamera->subject.onDuty = [ui = engine::Ref<InGameUI>(this)] {
    return ui ? ui->PartsOfMap() : MapParts();
  };
  GameManager::instance->DutyStarted.Add(this, &InGameUI::OnDutyStarted);
  GameManager::instance->DutyEnded.Add(this, &InGameUI::CloseInGameUI);
  ManagementController::Current().viewOnlyChange.Add(this, &InGameUI::OnViewOnlyChanged);
  engine::Screen::Changed().Add(this, &InGameUI::FitScreen);
}

// The panels' buttons stand beside them, and half of a mark beside its place.
MapParts InGameUI::PartsOfMap() const {
  constexpr float RAIL = 56, MARK = 24;  // canvas pixels
  const engine::Screen& screen = engine::Screen::Current();
  const float beside = (screen.IsPortrait() ? MARK : RAIL) * screen.CanvasScale();
  const engine::Rect home = freeMap_->OnScreen(), seen = BetweenPanels(seenMap_->OnScreen());
  const engine::Vector2 min{seen.x + beside, std::max(seen.y, home.y)}, max{seen.Right() - beside, home.Top()};
  return {.home = home, .free = engine::Rect::FromCorners(min, max), .seen = seen};
}

// Upright, a panel covers the lower part, as far up as it is high now.
engine::Rect InGameUI::BetweenPanels(engine::Rect part) const {
  const bool isUpright = engine::Screen::Current().IsPortrait();
  engine::Vector2 min = part.Min(), max = part.Max();
  for (const SidePanel* panel : panels_) {
    if (!panel->IsOpen()) continue;
    const engine::SceneObject& seen =
        isUpright ? panel->Object().GetInChildren<engine::Box>()->Object() : panel->Object();
    const engine::Rect place = engine::Rectangle::Of(seen)->OnScreen();
    if (isUpright)
      min.y = std::max(min.y, place.Top());
    else if (place.Center().x < part.Center().x)
      min.x = std::max(min.x, place.Right());
    else
      max.x = std::min(max.x, place.x);
  }
  return engine::Rect::FromCorners(min, max);
}

// All parts are active, though unseen, for one frame: so they have subscribed before they are first shown.
void InGameUI::LateUpdate() {
  if (std::exchange(isSettled_, true)) return;
  for (SidePanel* panel : panels_) panel->Object().SetActive(panel->IsOpen());
  screen_->Object().SetActive(isShown_);
}

// Later duties find the lists as the player left them.
void InGameUI::OnDutyStarted() {
  ShowInGameUI();
  UseRoomForLists();
  if (std::exchange(hasHadDuty_, true)) return;
  for (const EPanel list : {EPanel::incidentsList, EPanel::unitsList})
    if (engine::Screen::Current().IsPortrait())
      Panel(list).AwaitRoom();
    else
      Panel(list).Open();
}

// Whoever comes back finds the map between the lists: those that were open, and those that had given way to what was.
void InGameUI::OnViewOnlyChanged(bool viewOnly) {
  if (!GameManager::instance->IsOnDuty()) return;
  if (viewOnly) {
    panelsBefore_ = HidePanels();
    return CloseInGameUI();
  }
  ShowInGameUI();
  if (engine::Screen::Current().IsPortrait()) return;
  for (SidePanel* panel : std::exchange(panelsBefore_, {}))
    if (SidePanel& list = panel->returnsTo_ ? *panel->returnsTo_ : *panel; list.GaveWay()) list.Open();
}

void InGameUI::ShowInGameUI() {
  isShown_ = true;
  screen_->Object().SetActive(true);
  screen_->SetCatchesPointer(true);
  StopRoutines();
  StartRoutine(Fade(screen_, 1));
}

void InGameUI::CloseInGameUI() {
  isShown_ = false;
  screen_->SetCatchesPointer(false);
  StopRoutines();
  StartRoutine(FadeOut());
}

engine::Routine InGameUI::FadeOut() {
  co_await Fade(screen_, 0);
  screen_->Object().SetActive(false);
}

std::vector<engine::Ref<SidePanel>> InGameUI::HidePanels() {
  auto open = panels_;
  std::erase_if(open, [](const auto& panel) { return !panel->IsOpen(); });
  for (SidePanel* panel : open) panel->GiveWay();
  return open;
}

bool InGameUI::AllPanelsIshide() const { return std::ranges::none_of(Panels(), &SidePanel::IsOpen); }

// Up to the right column, which is as wide as the top bar's part above it.
float InGameUI::RoomForWidePanel() const {
  constexpr float GAPS = 48;
  const engine::Screen& screen = engine::Screen::Current();
  const float column = engine::Rectangle::Of(*Object().Find("moneyPanel"))->Width();
  return screen.SafeArea().width / screen.CanvasScale() - column - GAPS;
}

void InGameUI::CoverGap() {
  const std::vector<SidePanel*> panels = Panels();
  gap_->SetActive(std::ranges::any_of(panels, &SidePanel::ReachesOtherSide) &&
                  std::ranges::count_if(panels, &SidePanel::IsOpen) > 1);
}

// In portrait only one panel has room: the call or the incident that is read, else the unit, else a list.
void InGameUI::FitScreen() {
  using enum EPanel;
  for (SidePanel* panel : panels_) panel->FitScreen();
  constexpr EPanel BY_WEIGHT[] = {incidentInfo, selectUnitPanel, incidentsList, unitsList};
  const auto open = std::ranges::find_if(BY_WEIGHT, [this](EPanel panel) { return Panel(panel).IsOpen(); });
  if (open != std::end(BY_WEIGHT)) Panel(*open).Open();
  UseRoomForLists();
}

// Those that gave way in portrait come back when there is more.
void InGameUI::UseRoomForLists() {
  const bool isPortrait = engine::Screen::Current().IsPortrait();
  wasPortrait_ |= isPortrait;
  if (!isShown_ || isPortrait || !std::exchange(wasPortrait_, false)) return;
  for (const EPanel list : {EPanel::incidentsList, EPanel::unitsList})
    if (Panel(list).GaveWay() && !Panel(list).HasOpenRival()) Panel(list).Open();
}

}  // namespace corvantis
