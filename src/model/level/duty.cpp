#include "model/level/duty.h"

#include <algorithm>

#include "city/cityarea.h"
#include "config/careerconfig.h"
#include "config/config.h"
#include "config/gameconfig.h"
#include "core/collections/saturate.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "model/economy/shops.h"
#include "model/level/leveldata.h"
#include "model/level/leveldatahelper.h"
#include "model/level/levelevents.h"
#include "model/level/playthrough.h"
#include "model/saves/progressdata.h"
#include "model/stats/statistics.h"
#include "story/objectives/genericobjective.h"

namespace corvantis::LevelDataHelper {
namespace {

using engine::Format;
using engine::Log;

void ChangeMoney(double by) { MoneyUpdated(AddSaturated(Level().money, by)); }

void ChangeCareerPointsTo(int total) {
  LevelData& level = Level();
  level.careerPoints = total;
  CareerPointsUpdated(level.campaignData.isCampaignPlay, total);
}

// While a duty is settled its record is both the active one and the newest in the archive.
std::vector<const Statistics*> LastDuties(int count, bool withActive) {
  const LevelData& level = Level();
  std::vector<const Statistics*> duties;
  for (auto duty = level.dutiesStatistics.rbegin(); duty != level.dutiesStatistics.rend() && count > 0; ++duty, --count)
    duties.push_back(duty->get());
  const Statistics* active = level.activeStatistics.get();
  if (withActive && active && std::ranges::count(duties, active) == 0) duties.push_back(active);
  return duties;
}

}  // namespace

void NextDuty() {
  LevelData& level = Level();
  DutyNumberChanged(++level.dutyNumber);
  UpdateTeamMemberHospitalized(level.injuredMembers);
}

int DutyNumber() {
  if (const LevelData* level = GetLevelData()) return level->dutyNumber;
  engine::LogWarning("Level data is null when trying to get DutyNumber");
  return -1;
}

std::string GameModeString() {
  const LevelData* level = GetLevelData();
  if (!level) return "unknown";
  return level->campaignData.isCampaignPlay ? "campaign" : "freegame";
}

void FinishMission(std::string_view id) {
  for (const auto& objective : Level().allObjectives)
    if (objective->id == id) objective->completionState = ObjectiveCompletionState::WILL_FINISH_WITH_SUCCESS;
}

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

void GiveTicket(int amount) {
  AddSaturated(ActiveStatistics().ticketsGivenValue, amount);
  AddMoney(amount);
}

int GetIncomes() {
  Statistics& duty = ActiveStatistics();
  const auto& city = Playthrough::current->cityArea;
  duty.CalculateFinancialAwards(city ? city->CareerPoints() : 0);
  return Saturated(double(Level().baseIncome) + duty.financialAwards + duty.missionRewards);
}

int GetCostsOfDuty() { return Saturated(double(GetCosts()) + ActiveStatistics().overtimePenalty); }

int GetTotalProfit() {
  return Saturated(double(GetIncomes()) + ActiveStatistics().ticketsGivenValue - GetCostsOfDuty());
}

int GetCurrentSpending() { return ActiveStatistics().spentMoney; }

void AddCareerPoints(int amount) {
  ChangeCareerPointsTo(Saturated(double(Level().careerPoints) + amount));
  Log(Format("Earned career points +{0}", amount));
}

void RemoveCareerPoints(int amount) {
  ChangeCareerPointsTo(Saturated(double(Level().careerPoints) - amount));
  Log(Format("Spent career points -{0}", amount));
}

void SetCareerPoints(int amount) {
  ChangeCareerPointsTo(amount);
  Log(Format("Career points set to {0}", amount));
}

int GetCareerPointsFromEfficincy(int efficientPrecent) {
  const LevelData* level = GetLevelData();
  return Config::instance().devConfig.game->careerPointsConfig->GetCareerPointsFromEfficincy(
      level ? std::optional(level->dificulty) : std::nullopt, efficientPrecent);
}

int GetCareerPointsOfLastDuty() {
  const float efficiency = std::min(GetStatsFromLastDuties(1, false).OverallEfficiency(), 1.0f);
  return GetCareerPointsFromEfficincy(Saturated(efficiency * 100));
}

void AddReputation(float value, ReputationInfo::Reason reason, std::string sceneTitle) {
  if (const LevelData* level = GetLevelData(); level && level->activeStatistics)
    level->activeStatistics->opinion += value;
  else
    engine::LogWarning("Active statistics are null");
  ReputationChanged2({value, reason, std::move(sceneTitle)});
  ReputationChanged(value);
  Log(Format("Earned reputation {0} [{1}]", value, engine::NameOf(reason)));
}

float GetTotalReputation() {
  float opinion = 0;
  for (const Statistics* duty : LastDuties(Level().dutyNumber, true)) opinion += duty->opinion;
  return opinion;
}

void Promote() {
  LevelData& level = Level();
  if (std::exchange(level.readyToPromotion, true)) return;
  ++level.stage;
  Log("Player was promoted");
}

void SetStage(int stage) {
  Level().stage = stage;
  Log(Format("Stage set to {0}", stage));
}

int GetStage() { return GetLevelData() ? Level().stage : 1; }

void UnlockFeature(ProgressUnlocks featureToUnlock) {
  Level().progressData->Unlock(featureToUnlock);
  Log("Unlocked feature " + engine::NameOf(featureToUnlock));
}

Statistics& ActiveStatistics() {
  std::shared_ptr<Statistics>& active = Level().activeStatistics;
  if (!active) active = std::make_shared<Statistics>();
  return *active;
}

Statistics GetStatsFromLastDuties(int dutiesCount, bool includeActiveDutyStatistic) {
  const std::vector<const Statistics*> duties = LastDuties(dutiesCount, includeActiveDutyStatistic);
  size_t entries = 0;
  for (const Statistics* duty : duties) entries += duty->incidentsStats.size();
  Statistics sum;
  sum.incidentsStats.reserve(entries);
  for (const Statistics* duty : duties) sum.Add(*duty);
  return sum;
}

Statistics GetGlobalStats() { return GetStatsFromLastDuties(static_cast<int>(Level().dutiesStatistics.size()), true); }

void UpdateStatistics() {
  if (GeneralStatsListUpdate.HasSubscribers()) GeneralStatsListUpdate(GetGlobalStats());
}

}  // namespace corvantis::LevelDataHelper
