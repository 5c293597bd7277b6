// The centre's money: what changes the balance, and what a duty brings and costs.
#pragma once

namespace corvantis {

class PredefinedSquad;

// Of the duty that runs or is being settled. Asking for it changes nothing.
struct DutyBill {
  int baseIncome = 0;      // with the award for the city's career points
  int missionRewards = 0;  // they were paid when earned, and are once more
  int salaries = 0, maintenance = 0, overtimePenalty = 0;

  int Income() const;
  int Costs() const;
};

namespace LevelDataHelper {

void AddMoney(int amount);
void SubtractMoney(int amount);  // the balance may fall below 0
void AddMoneyReward(int amount);
void GiveTicket(int amount);
void Refund(int price);  // a sale brings half the price

bool CanBuy(int price);
bool Buy(int price);  // pays if the money is there
void Buy(const PredefinedSquad& reinforcement);
void CallOff(const PredefinedSquad& reinforcement);  // as if it had never been paid

DutyBill BillOfDuty();
// Credits the income, then debits the costs.
void SettleDuty();

int GetIncomes();
int GetCosts();  // without the penalty for overtime
int GetCostsOfSquadsInField();
int GetTotalProfit();      // with the tickets, without reinforcements
int GetCurrentSpending();  // since the last duty ended
// Dispatchers, and the members injured on the duty before this one, always count.
int GetMembersSalaries(bool onlySquadsOutsideBase);
int GetVehiclesMaintenance(bool onlySquadsOutsideBase);

}  // namespace LevelDataHelper
}  // namespace corvantis
