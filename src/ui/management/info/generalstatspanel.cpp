/*
 * Shows the figures of the game: some on fixed labels, the others in two repeated lists, one about
 * people and one about money. Refresh takes the global statistics once and fills all but the duty
 * number from them. It runs again after the event for the general statistics.
 */
#include "ui/management/info/generalstatspanel.h"

#include "core/text/currencycharacters.h"
#include "core/text/localformat.h"
#include "core/text/lxmanager.h"
#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "level/duty.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "level/stats/statistics.h"
#include "ui/summary/figures.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

// Serves both lists. The id becomes part of a text key, so its spelling and spaces count: "Money
// Spent" looks up "text.descriptions.Money Spent".
void FillStat(engine::SceneObject& row, const StatsInfo& stat) {
  SetText(row, "title", "text.descriptions." + stat.id);
  SetText(row, "value",
          stat.Finances ? CurrencyCharacters::GetFormattedAmount(stat.value) : std::to_string(stat.value));
}

}  // namespace

void GeneralStatsPanel::Describe(engine::Members<GeneralStatsPanel>& m) {
  m.Base<Component>()("detailTemplate", &GeneralStatsPanel::detailTemplate_);
  m("financeTemplate", &GeneralStatsPanel::financeTemplate_);
}
REGISTER_TYPE(GeneralStatsPanel);

void GeneralStatsPanel::Created() { RefreshOn(LevelDataHelper::GeneralStatsListUpdate); }

void GeneralStatsPanel::Refresh() {
  if (!LevelDataHelper::GetLevelData()) return;
  const Statistics stats = LevelDataHelper::GetGlobalStats();
  SetText(Object(), "reputationValue", ReputationText(stats.opinion));
  SetText(Object(), "caseResolvedValue", std::to_string(stats.NumberOfIncidentsResolved()));
  // The efficiency is a fraction, and 0.5 has to become 50 for the percent text.
  SetText(Object(), "efficiencyValue", PercentText(stats.OverallEfficiency() * 100));
  SetText(Object(), "dutiesValue", std::to_string(LevelDataHelper::DutyNumber()));
  const StatisticInfo people = stats.GetStatisticInfo();
  Repeat(*detailTemplate_, people.Stats(), [](auto& row, const StatsInfo* stat) { FillStat(row, *stat); });
  std::vector<StatsInfo> finances = {{"Fines", true, stats.ticketsGivenValue},
                                     {"Rewards", true, stats.missionRewards},
                                     {"Money Spent", true, stats.spentMoney}};
  // This row appears only when there is an amount, while the three above stand even at zero.
  if (stats.takenMoney) finances.push_back({"MoneyTaken", true, stats.takenMoney});
  Repeat(*financeTemplate_, finances, FillStat);
}

}  // namespace corvantis
