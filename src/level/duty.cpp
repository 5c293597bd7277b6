#include "level/duty.h"

#include <algorithm>

#include "config/careerconfig.h"
#include "config/config.h"
#include "config/gameconfig.h"
#include "core/collections/saturate.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "level/progressdata.h"
#include "level/stats/statistics.h"
#include "story/objectives/genericobjective.h"

namespace corvantis::LevelDataHelper {
namespace {

using engine::Format;
using engine::Log;

void ChangeCareerPointsTo(int total) {
  LevelData& level = Level();
  level.careerPoints = total;
  CareerPointsUpdated(level.campaignData.isCampaignPlay, total);
}

// While a duty is settled, its record is both the active one and the newest in the archive. It counts once.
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

int GetCareerPointsOfLastDuties(int dutiesCount) {
  int points = 0;
  for (const Statistics* duty : LastDuties(dutiesCount, false))
    AddSaturated(points, GetCareerPointsFromEfficincy(Saturated(std::min(duty->OverallEfficiency(), 1.0f) * 100)));
  return points;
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
  sum.incidentsStats.Change().reserve(entries);
  for (const Statistics* duty : duties) sum.Add(*duty);
  return sum;
}

Statistics GetGlobalStats() { return GetStatsFromLastDuties(static_cast<int>(Level().dutiesStatistics.size()), true); }

void UpdateStatistics() {
  if (GeneralStatsListUpdate.HasSubscribers()) GeneralStatsListUpdate(GetGlobalStats());
}

}  // namespace corvantis::LevelDataHelper
