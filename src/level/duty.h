// The numbers of a playthrough: duties, career points, reputation. Its money is in account.h.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "level/reputationinfo.h"

namespace corvantis {

class Statistics;
enum class ProgressUnlocks;

namespace LevelDataHelper {

void NextDuty();
int DutyNumber();              // -1 while no game runs
std::string GameModeString();  // "campaign", "freegame" or "unknown"
// The objectives of this id will succeed when the duty ends.
void FinishMission(std::string_view id);

void AddCareerPoints(int amount);
void RemoveCareerPoints(int amount);
void SetCareerPoints(int amount);
int GetCareerPointsFromEfficincy(int efficientPrecent);
// The points that closing their summaries awards. An efficiency above 100 per cent counts as 100.
int GetCareerPointsOfLastDuties(int dutiesCount);

void AddReputation(float value, ReputationInfo::Reason reason, std::string sceneTitle = {});
float GetTotalReputation();

void Promote();  // once, until the districts of the promotion are added
void SetStage(int stage);
int GetStage();  // 1 while no game runs
void UnlockFeature(ProgressUnlocks featureToUnlock);

// The record of the duty that is played or prepared. It is made here if the level has none yet.
Statistics& ActiveStatistics();
// Sums over duties. Their incidentsStats begin with the newest duty; those of the active one come last.
Statistics GetStatsFromLastDuties(int dutiesCount, bool includeActiveDutyStatistic);
Statistics GetGlobalStats();
void UpdateStatistics();

}  // namespace LevelDataHelper
}  // namespace corvantis
