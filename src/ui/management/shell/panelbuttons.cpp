#include "ui/management/shell/panelbuttons.h"

#include "core/audio/buttonassignment.h"
#include "core/text/lxmanager.h"
#include "engine/input/input.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/graphics/text.h"
#include "level/duty.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "ui/menus/confirm.h"
#include "ui/state/managementcontroller.h"
#include "ui/state/viewdata.h"
#include "ui/toolkit/controls/blockingforreason.h"
#include "ui/toolkit/controls/tabmanager.h"
#include "ui/toolkit/shineoverlay.h"

namespace corvantis {

void PanelActivationButton::Describe(engine::Members<PanelActivationButton>& m) {
  m.Base<Component>()("infoType", &PanelActivationButton::infoType_).NotSaved("shine", &PanelActivationButton::shine_);
}
REGISTER_TYPE(PanelActivationButton);

void PanelActivationButton::Created() {
  ManagementController& controller = ManagementController::Current();
  RefreshOn(controller.panels.InfoToggled, controller.viewOnlyChange);
  ButtonAssignment::Assign(*Object().Get<engine::Button>(),
                           [this, &controller] { controller.panels.InfoPanelButtonAction(infoType_); });
  controller.panels.InfoToggled.Add(this, [this](InfoType) {
    if (shine_ && IsOpen()) shine_->Play();
  });
}

bool PanelActivationButton::IsOpen() const {
  const InfoType open = ManagementController::Current().panels.CurrentInfo();
  return infoType_ == (open == InfoType::INCIDENTS_STATS ? InfoType::GENERAL_STATS : open);
}

void PanelActivationButton::Refresh() {
  const ManagementController& controller = ManagementController::Current();
  auto& tab = *Object().Get<engine::Toggle>();
  tab.SetOn(IsOpen(), engine::Tell::NOBODY);
  tab.SetInteractable(infoType_ != InfoType::FACILITIES || !controller.ViewOnly());
}

void ServiceFilter::Describe(engine::Members<ServiceFilter>& m) {
  m.Base<Component>()("isShop", &ServiceFilter::isShop_);
}
REGISTER_TYPE(ServiceFilter);

void ServiceFilter::Created() {
  RefreshOn(ViewData::FilterUpdated);
  Object().Get<TabManager>()->TabSelected.Add(this, &ServiceFilter::Trigger);
}

void ServiceFilter::Refresh() {
  const ObjectType current = isShop_ ? ViewData::CurrentFilterMode() : ViewData::FilterModeWithFilterSquad();
  Object().Get<TabManager>()->SelectTab(current <= ObjectType::FIRE ? static_cast<int>(current) : 0,
                                        engine::Tell::NOBODY);
}

void ServiceFilter::Trigger(int index) {
  ManagementController& controller = ManagementController::Current();
  const auto service = static_cast<ObjectType>(index);
  if (isShop_)
    controller.FilterShops(service);
  else
    controller.FilterSquads(service);
}

void StartDutyBar::Describe(engine::Members<StartDutyBar>& m) {
  using S = StartDutyBar;
  m.Base<Component>()("startDeploymentButton", &S::startDeploymentButton_)("goToDuty", &S::goToDuty_);
  m("startDeploymentButtonText", &S::startDeploymentButtonText_);
}
REGISTER_TYPE(StartDutyBar);

void StartDutyBar::Created() {
  ManagementController& controller = ManagementController::Current();
  RefreshOn(controller.panels.PanelsHidden, controller.UIToggled, LevelDataHelper::CareerPointsUpdated);
  ButtonAssignment::Assign(*startDeploymentButton_, [this] {
    Start();
    engine::Input::Current().sight.Renew(startDeploymentButton_->Object());  // a double click only deploys
  });
  ButtonAssignment::Assign(*goToDuty_, [&controller] { controller.ChangeViewOnly(false); });
}

// Who has lost every squad, and the money for others, has no other way to go on.
void StartDutyBar::Start() {
  ManagementController& controller = ManagementController::Current();
  const auto start = [&controller] { controller.StartDuty(); };
  if (!controller.panels.ArePanelsHidden()) return start();
  controller.DeleteEmptySquads();
  if (LevelDataHelper::Level().squads.empty())
    Confirm("text.management.startWithoutSquads", "text.management.startAnyway", start);
  else
    start();
}

void StartDutyBar::Refresh() {
  const ManagementController& controller = ManagementController::Current();
  if (!controller.IsShown()) return;  // it fades out as it was
  goToDuty_->Object().SetActive(controller.ViewOnly());
  startDeploymentButton_->Object().SetActive(!controller.ViewOnly());
  const bool mustAddDistrict = controller.MustAddDistrict();
  startDeploymentButton_->Object().Get<BlockingForReason>()->SetBlocking(mustAddDistrict, BlockReason::SITUATION);
  startDeploymentButtonText_->SetText(
      mustAddDistrict ? LXManager::Get("text.descriptions.NOT AVAILABLE BUY DISTRICT")
      : controller.panels.ArePanelsHidden()
          ? LXManager::GetFormat("text.descriptions.Text_StartButton_Bottom_ManagementCanvas",
                                 LevelDataHelper::DutyNumber() + 1)
          : LXManager::Get("text.descriptions.DeployOrder"));
}

}  // namespace corvantis
