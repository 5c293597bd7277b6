#include "ui/summary/figures.h"

#include <algorithm>
#include <cmath>

#include "core/text/currencycharacters.h"
#include "core/text/localformat.h"
#include "core/text/lxmanager.h"
#include "level/duty.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/stats/statistics.h"

namespace corvantis {
namespace {

using Kind = Figure::Kind;

std::string Money(int amount) { return CurrencyCharacters::GetFormattedAmount(amount); }
std::string Spent(int amount) { return (amount ? "-" : "") + Money(amount); }
std::string Profit(int amount) { return (amount > 0 ? "+" : "-") + Money(std::abs(amount)); }

Figure Resolved(const Statistics& statistics) {
  return {"Total incidents", std::to_string(statistics.NumberOfIncidentsResolved()), Kind::MAIN};
}

Figure Unresolved(const Statistics& statistics, Kind kind) {
  return {"Unresolved incidents", std::to_string(statistics.NumberOfIncidentsUnresolved()), kind};
}

std::vector<Figure> Outcomes(const Statistics& statistics) {
  const StatisticInfo people = statistics.GetStatisticInfo();
  return {{"In jail", std::to_string(people.imprisoned.value)},
          {"Billed", std::to_string(people.billed.value)},
          {"Hospitalized", std::to_string(people.hospitalized.value)},
          {"Preventable deaths", std::to_string(people.dead.value), people.dead.value > 0 ? Kind::BAD : Kind::PLAIN},
          {"Healed / Assisted", std::to_string(people.healed.value)},
          {"Reputation", ReputationText(statistics.opinion), statistics.opinion < 0 ? Kind::BAD : Kind::PLAIN},
          Unresolved(statistics, Kind::MAIN)};
}

float EfficiencyOf(const Statistics& statistics) {
  return std::clamp(statistics.OverallEfficiency() * 100, 0.0f, 100.0f);
}

}  // namespace

// "Rewards" is the remainder: the change of the balance that no other row explains. So it holds whatever objectives,
// scripts and stories have paid.
std::vector<Figure> FiguresOfDuty(const Statistics& duty) {
  const LevelData& level = LevelDataHelper::Level();
  const DutyBill& bill = duty.bill;
  const int profit = level.money - duty.moneyBefore;
  const int rewards =
      profit + bill.Costs() + duty.calledIn + duty.takenMoney - bill.baseIncome - duty.ticketsGivenValue;
  std::vector<Figure> figures = Outcomes(duty);
  figures.insert(figures.begin(), Resolved(duty));
  figures.insert(figures.end(), {{"Finances", "", Kind::SECTION},
                                 {"Base income", Money(bill.baseIncome)},
                                 {"Rewards", Money(rewards)},
                                 {"Fines", Money(duty.ticketsGivenValue)},
                                 {"DutySummaryUpkeep", Spent(bill.salaries)},
                                 {"Vehicle maintenance", Spent(bill.maintenance)}});
  if (duty.takenMoney) figures.push_back({"MoneyTaken", Spent(duty.takenMoney)});
  if (duty.calledIn) figures.push_back({"DutySummaryCalledIn", Spent(duty.calledIn)});
  if (level.dificulty >= Dificulty::HARD) figures.push_back({"OvertimePenalty", Spent(bill.overtimePenalty)});
  figures.push_back({"Total profit", Profit(profit), Kind::TOTAL});
  return figures;
}

std::vector<Figure> FiguresOfGame(const Statistics& all) {
  std::vector<Figure> figures = Outcomes(all);
  figures.insert(
      figures.begin(),
      {Resolved(all), Unresolved(all, Kind::PLAIN), {"Duties", std::to_string(LevelDataHelper::DutyNumber())}});
  figures.push_back({"Efficiency", EfficiencyText(all), Kind::MAIN});
  if (const LevelData& level = LevelDataHelper::Level(); !level.campaignData.isCampaignPlay) {
    const int points = LevelDataHelper::GetCareerPointsOfLastDuties(static_cast<int>(level.dutiesStatistics.size()));
    figures.push_back({"DutySummaryCareerPoints", engine::Format("+{0}", points), Kind::MAIN});
  }
  figures.push_back({"Finances", "", Kind::SECTION});
  figures.push_back({"Fines", Money(all.ticketsGivenValue)});
  return figures;
}

std::string EfficiencyText(const Statistics& statistics) {
  return LXManager::GetFormat("text.exactPercent", EfficiencyOf(statistics));
}

std::string ReputationText(float points) {
  return (points < 0 ? "-" : "") + LocalFormat("{0:0.#######}", std::abs(points));
}

std::string GetPointsString(float points) { return (points < 0 ? "" : "+") + ReputationText(points); }

}  // namespace corvantis
