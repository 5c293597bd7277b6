// The centre's money: what changes the balance, and what a duty brings and costs.
#pragma once

namespace corvantis {

class PredefinedSquad;

// What a duty brings and costs when it is settled.
struct DutyBill {
  int baseIncome = 0;      // with the award for the city's career points
  int missionRewards = 0;  // AddMoneyReward has paid them already; the settlement pays them a second time
  int salaries = 0, maintenance = 0, overtimePenalty = 0;

  int Income() const;
  int Costs() const;
};

namespace LevelDataHelper {

void AddMoney(int amount);
// The balance may fall below 0. A negative amount takes an expense back, in the statistics as well.
void SubtractMoney(int amount);
void AddMoneyReward(int amount);
void GiveTicket(int amount);
// For a project or a broken contract: the amount, or as much as there is.
void TakeMoney(int amount);
void Refund(int price);  // a sale brings half the price

bool CanBuy(int price);
bool Buy(int price);  // pays if the money is there
// Only pays for help from outside; Reinforcements makes the squad. Ready-made squads are bought in shops.h.
void Buy(const PredefinedSquad& reinforcement);
void CallOff(const PredefinedSquad& reinforcement);  // gives all its money back

// The bill of the running duty as it stands now. Changes nothing.
DutyBill BillOfDuty();
// Credits the income, then debits the costs. The duty's record keeps the bill.
void SettleDuty();

int GetIncomes();
int GetCosts();  // without the penalty for overtime
int GetCostsOfSquadsInField();
int GetTotalProfit();      // with the tickets, without reinforcements
int GetCurrentSpending();  // since the last duty ended
// Salaries of the members in squads and of all dispatchers. While a duty is settled, those injured on it are paid too.
int GetMembersSalaries(bool onlySquadsOutsideBase);
int GetVehiclesMaintenance(bool onlySquadsOutsideBase);

}  // namespace LevelDataHelper
}  // namespace corvantis
