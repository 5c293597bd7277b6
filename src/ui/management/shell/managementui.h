// The frame of the management screen. It shows the panel and the shop that the controller has open, and keeps the
// camera where the panels leave the map free.
#pragma once
#include "engine/scene/component.h"
#include "ui/state/managementpanels.h"
#include "ui/toolkit/camera/mapframing.h"

namespace engine {
class Button;
class CanvasGroup;
class Rectangle;
}  // namespace engine

namespace corvantis {

class SwipeManager;

// Marks the element that is shown for one of the tabs.
class InfoPage final : public engine::Component {
 public:
  static constexpr const char* typeName = "InfoPage";
  static void Describe(engine::Members<InfoPage>& members);

  InfoType infoType = InfoType::NONE;
};

class ManagementUI final : public engine::Component {
 public:
  static constexpr const char* typeName = "ManagementUI";
  static void Describe(engine::Members<ManagementUI>& members);

 private:
  void Created() override;
  void ToggleManagementUI(bool active);
  engine::Routine FadeScreen(bool active);
  void OnViewOnlyChange(bool viewOnly);
  void ToggleInfo(InfoType infoType);
  void ShowSides();
  void Swipe(void (ManagementPanels::*walk)());

  MapParts PartsOfMap() const;
  engine::Routine ShowTown();
  engine::Routine FitMap();

  engine::Ref<engine::CanvasGroup> managementGroup_;
  engine::Ref<engine::Rectangle> freeMap_, mapBesideShop_, wholeMap_;  // for the camera
  engine::Ref<SwipeManager> swipes_;
  engine::Ref<engine::SceneObject> leftPanel_, rightPanel_, infoPages_, expertModeBlur_;
  engine::Ref<engine::Button> hamburgerBtn_, togglePanelsStateBtn_;
};

}  // namespace corvantis
