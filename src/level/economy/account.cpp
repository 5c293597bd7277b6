#include "level/economy/account.h"

#include <algorithm>

#include "catalogue/predefinedsquad.h"
#include "city/cityarea.h"
#include "config/config.h"
#include "config/economyconfig.h"
#include "config/gameconfig.h"
#include "core/collections/saturate.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "level/duty.h"
#include "level/economy/scriptmoney.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "level/playthrough.h"
#include "level/stats/statistics.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "staff/vehicleinstance.h"

namespace corvantis {

int DutyBill::Income() const { return Saturated(double(baseIncome) + missionRewards); }
int DutyBill::Costs() const { return Saturated(double(salaries) + maintenance + overtimePenalty); }

namespace LevelDataHelper {
namespace {

using engine::Format;
using engine::Log;

void ChangeMoney(double by) { MoneyUpdated(AddSaturated(Level().money, by)); }

int CityCareerPoints() {
  const auto& city = Playthrough::current->cityArea;
  return city ? city->CareerPoints() : 0;
}

}  // namespace

void AddMoney(int amount) {
  ChangeMoney(amount);
  Log(Format("Money earned +{0}", amount));
}

void SubtractMoney(int amount) {
  AddSaturated(ActiveStatistics().spentMoney, amount);
  ChangeMoney(-double(amount));
  Log(Format("Money spent -{0}", amount));
}

void AddMoneyReward(int amount) {
  AddSaturated(ActiveStatistics().missionRewards, amount);
  ChangeMoney(amount);
  Log(Format("Money earned from mission +{0}", amount));
}

int AmountForScript(double amount, bool isReward) {
  constexpr double MOST = 10'000'000;  // the dearest project of free play costs 2,000,000
  const double owed = std::min(ActiveStatistics().missionRewards, 0);  // is paid when the duty is settled
  const double left = std::max(Level().money + owed, 0.0) / (isReward ? 2 : 1);
  return Saturated(std::clamp(amount, -std::min(left, MOST), MOST));
}

void GiveTicket(int amount) {
  AddSaturated(ActiveStatistics().ticketsGivenValue, amount);
  AddMoney(amount);
}

void TakeMoney(int amount) {
  const int taken = std::clamp(amount, 0, std::max(Level().money, 0));
  AddSaturated(ActiveStatistics().takenMoney, taken);
  SubtractMoney(taken);
}

void Refund(int price) { AddMoney(price / 2); }

void Buy(const PredefinedSquad& reinforcement) {
  AddSaturated(ActiveStatistics().calledIn, reinforcement.price);
  SubtractMoney(reinforcement.price);
  Log("Bought predefined squad " + reinforcement.id);
}

void CallOff(const PredefinedSquad& reinforcement) {
  AddSaturated(ActiveStatistics().calledIn, -double(reinforcement.price));
  SubtractMoney(-reinforcement.price);
}

bool CanBuy(int price) { return Level().money >= price; }

bool Buy(int price) {
  if (!CanBuy(price)) return false;
  SubtractMoney(price);
  return true;
}

DutyBill BillOfDuty() {
  const Statistics& duty = ActiveStatistics();
  const int award = Config::instance().devConfig.game->economy->AwardFor(CityCareerPoints());
  return {.baseIncome = Saturated(double(Level().baseIncome) + award),
          .missionRewards = duty.missionRewards,
          .salaries = GetMembersSalaries(false),
          .maintenance = GetVehiclesMaintenance(false),
          .overtimePenalty = duty.overtimePenalty};
}

void SettleDuty() {
  ActiveStatistics().CalculateFinancialAwards(CityCareerPoints());
  const DutyBill bill = ActiveStatistics().bill = BillOfDuty();
  AddMoney(bill.Income());
  SubtractMoney(bill.Costs());
}

int GetIncomes() { return BillOfDuty().Income(); }
int GetCosts() { return Saturated(double(GetMembersSalaries(false)) + GetVehiclesMaintenance(false)); }
int GetCostsOfSquadsInField() { return Saturated(double(GetMembersSalaries(true)) + GetVehiclesMaintenance(true)); }

int GetTotalProfit() {
  const DutyBill bill = BillOfDuty();
  return Saturated(double(bill.Income()) + ActiveStatistics().ticketsGivenValue - bill.Costs());
}

int GetCurrentSpending() { return ActiveStatistics().spentMoney; }

int GetMembersSalaries(bool onlySquadsOutsideBase) {
  const LevelData& level = Level();
  int sum = Playthrough::current->dispatchersManager.GetDispatchersSalaries();
  for (const auto& squad : level.squads)
    if (!onlySquadsOutsideBase || !squad->isInBase)
      for (const auto& member : squad->members) AddSaturated(sum, member->GetSalary());
  // The injured have left their squads, but are still paid for the duty on which they were hurt. While that one is
  // settled, dutyNumber is one ahead of it.
  for (const TeamMemberEvent& event : ActiveStatistics().lastDutyMemberEvents)
    if (event.type == TeamMemberEventType::INJURED &&
        event.member->injuredOnDutyNumber == static_cast<uint8_t>(level.dutyNumber - 1))
      AddSaturated(sum, event.member->GetSalary());
  return sum;
}

int GetVehiclesMaintenance(bool onlySquadsOutsideBase) {
  int sum = 0;
  for (const auto& squad : Level().squads)
    if (squad->vehicle && (!onlySquadsOutsideBase || !squad->isInBase))
      AddSaturated(sum, squad->vehicle->GetMaintenance());
  return sum;
}

}  // namespace LevelDataHelper
}  // namespace corvantis
