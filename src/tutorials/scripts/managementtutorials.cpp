// The tutorials of the screens between two duties.
#include "model/stats/achievementsgranter.h"
#include "tutorials/generictutorial.h"
#include "tutorials/scripts/situation.h"
#include "tutorials/tutorialids.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

using engine::Routine;
using Situation::Panels;

Routine TutorialV2EndDuty(GenericTutorial& tutorial) {
  tutorial.AtEnd(AchievementsGranter::GrantAchivField);
  co_await tutorial.Show("", "summary/incidentPanel");
  co_await tutorial.Show("figures", TutorialTarget("summary/moreInfo", "buttonMoreInfo"));
  co_await tutorial.Offer("next", "nextDutyButton", [] { return !Situation::IsElementShown("nextDutyButton"); });
}

Routine TutorialV2AddDistrict(GenericTutorial& tutorial) {
  co_await tutorial.Show("", TutorialTarget("addDistricts/careerPoints", "addDistricts/campaignProgressBar"));
}

Routine TutorialV2Management(GenericTutorial& tutorial) {
  co_await tutorial.Show("", "squadList/squadCard");
  co_await tutorial.Show("money", "moneyBar");
  co_await tutorial.Show("tabs", "infoTabs");
  co_await tutorial.Offer("deploy", "startDeploymentButton", Situation::IsOnDuty);
}

Routine TutorialV2DispatcherAssign(GenericTutorial& tutorial) {
  co_await tutorial.Show("");
  co_await tutorial.Offer("goto", "districtsPanelButton", [] { return Situation::OpenTab() == InfoType::DISTRICTS; });
}

Routine TutorialV2CreateUnit(GenericTutorial& tutorial) {
  co_await tutorial.Show("", "rightPanel", [] { return Panels().CurrentShop() != ShopType::VEHICLES; });
}

Routine TutorialV2DeploymentTip(GenericTutorial& tutorial) {
  const auto hasLeftMap = [] { return !Panels().ArePanelsHidden(); };
  if (hasLeftMap()) Panels().ToggleManagementPanelsState();
  const engine::Ref<Unit> unit = Situation::FirstUnit();
  if (unit) co_await tutorial.LookAt(unit->Position());
  const TutorialTarget mark = unit ? TutorialTarget(*unit) : TutorialTarget();
  co_await tutorial.Show("", mark, hasLeftMap);
  co_await tutorial.Offer("start", "startDeploymentButton", hasLeftMap);
}

Routine TutorialV2ManagementTab(GenericTutorial& tutorial) { co_await tutorial.Show("", "leftPanel/infoPages"); }

template <InfoType... tabs>
bool IsTabOpen() {
  return ((Situation::OpenTab() == tabs) || ...);
}

constexpr TutorialScreen BETWEEN_DUTIES = TutorialScreen::MANAGEMENT;
constexpr TutorialScript MANAGEMENT_TUTORIALS[] = {
    {TUTORIAL_V2_END_DUTY, TutorialV2EndDuty, TutorialScreen::SUMMARY},
    {TUTORIAL_V2_ADD_DISTRICT_CAMPAIGN, TutorialV2AddDistrict, TutorialScreen::ADD_DISTRICTS},
    {TUTORIAL_V2_ADD_DISTRICT_FREEGAME, TutorialV2AddDistrict, TutorialScreen::ADD_DISTRICTS},
    {TUTORIAL_V2_MANAGEMENT, TutorialV2Management, BETWEEN_DUTIES, IsTabOpen<InfoType::SQUADS>},
    {TUTORIAL_V2_DISPATCHER_ASSIGN, TutorialV2DispatcherAssign, BETWEEN_DUTIES,
     [] { return !IsTabOpen<InfoType::DISTRICTS>(); }},
    // One that is bought ready-made needs no explaining.
    {TUTORIAL_V2_CREATE_UNIT, TutorialV2CreateUnit, BETWEEN_DUTIES,
     [] { return Panels().CurrentShop() != ShopType::PREDEFINED_SQUADS; }, TutorialTurn::INTERRUPTS},
    {TUTORIAL_V2_DEPLOY_TIP, TutorialV2DeploymentTip, BETWEEN_DUTIES, [] { return !Situation::IsOnDuty(); },
     TutorialTurn::INTERRUPTS},
    {TUTORIAL_V2_MGMT_MISSIONS, TutorialV2ManagementTab, BETWEEN_DUTIES, IsTabOpen<InfoType::OBJECTIVES>},
    {TUTORIAL_V2_MGMT_MAILS, TutorialV2ManagementTab, BETWEEN_DUTIES, IsTabOpen<InfoType::MAIL>},
    {TUTORIAL_V2_MGMT_WEATHER, TutorialV2ManagementTab, BETWEEN_DUTIES, IsTabOpen<InfoType::WEATHER>},
    {TUTORIAL_V2_MGMT_STATS, TutorialV2ManagementTab, BETWEEN_DUTIES,
     IsTabOpen<InfoType::GENERAL_STATS, InfoType::INCIDENTS_STATS>},
    {TUTORIAL_V2_MGMT_DISTRICTS, TutorialV2ManagementTab, BETWEEN_DUTIES, IsTabOpen<InfoType::DISTRICTS>},
    {TUTORIAL_V2_MGMT_FACILITIES, TutorialV2ManagementTab, BETWEEN_DUTIES, IsTabOpen<InfoType::FACILITIES>},
};

}  // namespace

std::span<const TutorialScript> ManagementTutorials() { return MANAGEMENT_TUTORIALS; }

}  // namespace corvantis
