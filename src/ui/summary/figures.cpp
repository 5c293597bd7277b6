#include "ui/summary/figures.h"

#include <algorithm>
#include <cmath>

#include "core/text/currencycharacters.h"
#include "core/text/localformat.h"
#include "core/text/lxmanager.h"
#include "model/economy/shops.h"
#include "model/level/duty.h"
#include "model/level/leveldata.h"
#include "model/level/leveldatahelper.h"
#include "model/stats/statistics.h"

namespace corvantis {
namespace {

using Kind = Figure::Kind;

std::string Money(int amount) { return CurrencyCharacters::GetFormattedAmount(amount); }
std::string SignedMoney(int amount) { return (amount > 0 ? "+" : amount < 0 ? "−" : "") + Money(std::abs(amount)); }

std::vector<Figure> Outcomes(const Statistics& statistics) {
  const StatisticInfo people = statistics.GetStatisticInfo();
  return {{"Total incidents", std::to_string(statistics.NumberOfIncidentsResolved()), Kind::MAIN},
          {"In jail", std::to_string(people.imprisoned.value)},
          {"Billed", std::to_string(people.billed.value)},
          {"Hospitalized", std::to_string(people.hospitalized.value)},
          {"Healed / Assisted", std::to_string(people.healed.value)},
          {"Preventable deaths", std::to_string(people.dead.value), people.dead.value > 0 ? Kind::BAD : Kind::PLAIN},
          {"Reputation", GetPointsString(statistics.opinion), statistics.opinion < 0 ? Kind::BAD : Kind::PLAIN},
          {"Unresolved incidents", std::to_string(statistics.NumberOfIncidentsUnresolved()), Kind::MAIN}};
}

}  // namespace

// Objectives, scripts and stories pay as they like: the rewards are what no other row tells.
std::vector<Figure> FiguresOfDuty(const Statistics& duty, const DutyAccount& account) {
  const LevelData& level = LevelDataHelper::Level();
  const int profit = level.money - account.moneyBefore;
  const int income = LevelDataHelper::GetIncomes() - duty.missionRewards;
  const int spent = LevelDataHelper::GetCostsOfDuty() + account.calledIn;
  std::vector<Figure> figures = Outcomes(duty);
  figures.insert(figures.end(),
                 {{"Finances", "", Kind::SECTION},
                  {"Base income", Money(income)},
                  {"Rewards", Money(profit + spent - income - duty.ticketsGivenValue)},
                  {"Fines", Money(duty.ticketsGivenValue)},
                  {"DutySummaryUpkeep", SignedMoney(-LevelDataHelper::GetMembersSalaries(false))},
                  {"Vehicle maintenance", SignedMoney(-LevelDataHelper::GetVehiclesMaintenance(false))}});
  if (account.calledIn) figures.push_back({"DutySummaryCalledIn", SignedMoney(-account.calledIn)});
  if (level.dificulty >= Dificulty::HARD) figures.push_back({"OvertimePenalty", SignedMoney(-duty.overtimePenalty)});
  figures.push_back({"Total profit", SignedMoney(profit), Kind::TOTAL});
  return figures;
}

std::vector<Figure> FiguresOfGame(const Statistics& all) {
  std::vector<Figure> figures = Outcomes(all);
  figures.insert(figures.begin(), {"dutiesWorked", std::to_string(LevelDataHelper::DutyNumber()), Kind::MAIN});
  figures.push_back({"Efficiency", EfficiencyText(all), Kind::MAIN});
  figures.push_back({"Finances", "", Kind::SECTION});
  for (const StatsInfo& row : FinancesOfGame(all)) figures.push_back({row.id, Money(row.value)});
  return figures;
}

std::vector<StatsInfo> FinancesOfGame(const Statistics& all) {
  return {{"Base income", true, LevelDataHelper::GetFundingSoFar()},
          {"Fines", true, all.ticketsGivenValue},
          {"Rewards", true, all.missionRewards},
          {"Money Spent", true, all.spentMoney}};
}

std::string EfficiencyText(const Statistics& statistics) {
  return LXManager::GetFormat("text.exactPercent", std::clamp(statistics.OverallEfficiency() * 100, 0.0f, 100.0f));
}

std::string GetPointsString(float points) {
  return LocalFormat(points < 0 ? "−{0:0.#}" : "+{0:0.#}", std::abs(points));
}

}  // namespace corvantis
