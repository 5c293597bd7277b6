// The buttons around the panels. Each shows what the controller has chosen.
#pragma once
#include "ui/state/managementpanels.h"
#include "ui/toolkit/lazyview.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace corvantis {

class ShineOverlay;

// A tab of the information side, which shines when it opens.
class PanelActivationButton final : public LazyView {
 public:
  static constexpr const char* typeName = "PanelActivationButton";
  static void Describe(engine::Members<PanelActivationButton>& members);

 private:
  void Created() override;
  void Refresh() override;
  bool IsOpen() const;

  InfoType infoType_ = InfoType::NONE;
  engine::Ref<ShineOverlay> shine_;
};

// Narrows the squads, or the shops, to a service: its tabs stand in the order of ObjectType.
class ServiceFilter final : public LazyView {
 public:
  static constexpr const char* typeName = "ServiceFilter";
  static void Describe(engine::Members<ServiceFilter>& members);

 private:
  void Created() override;
  void Refresh() override;
  void Trigger(int index);

  bool isShop_ = false;
};

// The step that moves the game on: to the map, into the duty, or back to it.
class StartDutyBar final : public LazyView {
 public:
  static constexpr const char* typeName = "StartDutyBar";
  static void Describe(engine::Members<StartDutyBar>& members);

 private:
  void Created() override;
  void Refresh() override;
  static void Start();

  engine::Ref<engine::Button> startDeploymentButton_, goToDuty_;
  engine::Ref<engine::Text> startDeploymentButtonText_;
};

}  // namespace corvantis
