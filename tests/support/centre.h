// What a player has and does, for the level of a RunningLevel.
#pragma once
#include <string>

#include "catalogue/objecttype.h"
#include "level/duty.h"
#include "level/economy/squads.h"
#include "level/leveldatahelper.h"
#include "level/progressdata.h"
#include "support/runninglevel.h"

// So many squads of the three services in turn, each with its vehicle, members and gear.
inline void AddSquads(int count) {
  using namespace corvantis;
  RunningLevel::Level().progressData->UnlockBasedOnDutyNumber();
  constexpr ObjectType SERVICES[] = {ObjectType::POLICE, ObjectType::MEDICAL, ObjectType::FIRE};
  for (int i = 0; i < count; ++i) LevelDataHelper::AddRandomSquad(SERVICES[i % 3]);
}

// So many incidents, each of its own type, that bring `opinion` of 10 points.
inline void SolveIncidents(int count, float opinion = 10) {
  using namespace corvantis;
  Statistics& duty = LevelDataHelper::ActiveStatistics();
  const auto& districts = RunningLevel::Level().districtsData->areas;
  for (int i = 0; i < count; ++i) {
    const std::string type = "incident_type_" + std::to_string(i);
    const IncidentOutcome incident{.incidentId = type,
                                   .typeId = type,
                                   .categories = {"road", "medical"},
                                   .districtId = districts[i % districts.size()]->id,
                                   .opinionEffect = opinion,
                                   .scenes = {{.maximumOpinionEffect = 10, .finalOpinionEffect = opinion}}};
    duty.NotifyIncidentOccurrence(incident);
    duty.NotifyIncidentResolved(incident);
    duty.incidentsRemovedFromMap.push_back(incident);
    LevelDataHelper::AddReputation(opinion, ReputationInfo::Reason::finishScene, type);
  }
}

// From management to management.
inline void PlayDuty(int incidents) {
  corvantis::GameManager& game = RunningLevel::Game();
  game.StartDuty();
  SolveIncidents(incidents);
  game.EndDuty(false);
  game.CloseSummary();
}
