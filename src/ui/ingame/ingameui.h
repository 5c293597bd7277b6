// The duty screen. It fades in and out with the duty and holds the side panels.
#pragma once
#include <vector>

#include "core/update/scenesingleton.h"
#include "ui/ingame/sidepanel.h"
#include "ui/toolkit/camera/mapframing.h"

namespace engine {
class CanvasGroup;
class Rectangle;
}  // namespace engine

namespace corvantis {

class InGameUI final : public SceneSingleton<InGameUI> {
 public:
  static constexpr const char* typeName = "InGameUI";
  static void Describe(engine::Members<InGameUI>& members);

  bool IsShown() const { return isShown_; }

  SidePanel& Panel(EPanel panel) const { return *panels_.at(static_cast<size_t>(panel)); }
  std::vector<SidePanel*> Panels() const { return {panels_.begin(), panels_.end()}; }
  void HidePanels(bool hide = true);  // until one of them is opened
  bool AllPanelsIshide() const;
  float RoomForWidePanel() const;
  void Arrange();

 private:
  void InitializeSingleton() override;
  void LateUpdate() override;
  // While it is closed all of it is inactive.
  void ShowInGameUI(bool show);
  engine::Routine FadeScreen();
  void OnDutyStarted();
  void OnViewOnlyChanged(bool viewOnly);
  void FitScreen();
  MapParts PartsOfMap() const;
  // Less what open panels cover.
  engine::Rect BetweenPanels(engine::Rect part) const;

  engine::Ref<engine::CanvasGroup> screen_;
  engine::Ref<engine::Rectangle> freeMap_;      // between the columns, above the notices
  engine::Ref<engine::Rectangle> seenMap_;      // between the bars, also under notices and panels
  engine::Ref<engine::SceneObject> gap_;        // covers the map between a wide panel and the other side's
  std::vector<engine::Ref<SidePanel>> panels_;  // in the order of EPanel
  bool isShown_ = false, isSettled_ = false;
  bool areHidden_ = true;  // an upright duty begins with the map
};

}  // namespace corvantis
