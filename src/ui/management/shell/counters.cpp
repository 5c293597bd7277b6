#include "ui/management/shell/counters.h"

#include "core/audio/buttonassignment.h"
#include "core/text/currencycharacters.h"
#include "core/text/lxmanager.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "level/economy/account.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "level/stats/statistics.h"
#include "map/records/districtsdata.h"
#include "ui/state/managementcontroller.h"
#include "ui/toolkit/controls/blockingforreason.h"

namespace corvantis {
namespace {

bool HasAllDistricts(const LevelData& level) {
  return level.neighboursData && level.neighboursData->areas.size() == level.districtsData->areas.size();
}

}  // namespace

void UpkeepCounter::Describe(engine::Members<UpkeepCounter>& m) { m.Base<Component>(); }
REGISTER_TYPE(UpkeepCounter);

void UpkeepCounter::Created() {
  RefreshOn(LevelDataHelper::SquadUpdated, LevelDataHelper::SquadListUpdate, LevelDataHelper::DispatcherAssigned,
            LevelDataHelper::UpdateTeamMemberReserve);
}

void UpkeepCounter::Refresh() {
  const int income = LevelDataHelper::BillOfDuty().baseIncome;
  Object().Get<engine::Text>()->SetText(LXManager::GetFormat(
      "text.management.upkeep", CurrencyCharacters::GetFormattedAmount(LevelDataHelper::GetCosts()),
      CurrencyCharacters::GetFormattedAmount(income)));
}

void CareerPointsCounter::Describe(engine::Members<CareerPointsCounter>& m) {
  using C = CareerPointsCounter;
  m.Base<Component>()("careerPoints", &C::careerPoints_)("careerPointsText", &C::careerPointsText_);
  m("addDistrictButton", &C::addDistrictButton_);
}
REGISTER_TYPE(CareerPointsCounter);

void CareerPointsCounter::Created() {
  ManagementController& controller = ManagementController::Current();
  RefreshOn(LevelDataHelper::CareerPointsUpdated, controller.UIToggled);
  ButtonAssignment::Assign(*addDistrictButton_, [&controller] { controller.AddDistrictWanted(); });
}

void CareerPointsCounter::Refresh() {
  const LevelData& level = LevelDataHelper::Level();
  careerPoints_->SetActive(!level.campaignData.isCampaignPlay && !level.isScenario);
  careerPointsText_->SetText(std::to_string(level.careerPoints));
  auto& lock = *addDistrictButton_->Object().Get<BlockingForReason>();
  lock.SetBlocking(ManagementController::Current().ViewOnly(), BlockReason::ONLY_VIEW);
  lock.SetBlocking(!ManagementController::CanAddDistrict(level), BlockReason::SITUATION,
                   HasAllDistricts(level) ? "text.management.allDistrictsTaken" : "text.management.noDistrictToAdd");
}

}  // namespace corvantis
