// The record of one duty and the management before it, or the sum of several.
#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/enumerators.h"
#include "engine/base/members.h"
#include "engine/base/writtenlist.h"
#include "level/economy/account.h"
#include "level/stats/incidentoutcome.h"
#include "level/stats/incidentstats.h"

namespace corvantis {

class TeamMember;
enum class ObjectType;

enum class TeamMemberEventType { NEW_LEVEL, INJURED, DEAD };
ENUMERATORS(TeamMemberEventType, NEW_LEVEL, INJURED, DEAD)

struct TeamMemberEvent {
  static constexpr const char* typeName = "TeamMemberEvent";
  static void Describe(engine::Members<TeamMemberEvent>& members);

  std::shared_ptr<TeamMember> member;
  TeamMemberEventType type = TeamMemberEventType::NEW_LEVEL;
};

// Of what never happened, all went well.
struct SuccessShare {
  int resolved = 0, of = 0, failed = 0;
  operator float() const { return of ? static_cast<float>(resolved) / of : 1; }
};

class Statistics {
 public:
  static constexpr const char* typeName = "Statistics";
  static void Describe(engine::Members<Statistics>& members);

  float opinion = 0;
  int ticketsGivenValue = 0, financialAwards = 0, overtimePenalty = 0, missionRewards = 0, spentMoney = 0;
  int techworksSolvedCount = 0, firesSolvedCount = 0, extingushedCells = 0;
  int injuredMembersCount = 0, deathMembersCount = 0, civiliansDeathCount = 0;
  int unansweredCount = 0;  // incidents that ran out of time or were given up
  int takenMoney = 0;       // for projects and broken contracts; part of spentMoney
  int boughtUnits = 0, boughtPoliceUnits = 0, boughtFireWorkUnits = 0, boughtMedicUnits = 0, boughtDispatchers = 0;
  std::map<std::string, int, std::less<>> boughtUnitsOfId;
  // Not saved: the balance when the duty began, what help from outside has cost since, and the bill that was paid.
  int moneyBefore = 0, calledIn = 0;
  DutyBill bill;
  // These four are 0 until the duty ends.
  int maxReputationToGet = 0, collectedPositivelyReputation = 0;
  float bigFireOpinion = 0;
  int bigFireMaxOpinion = 0;
  std::vector<IncidentOutcome> incidentsRemovedFromMap;  // finished, failed or ignored; not saved
  // One for each type and district. A sum keeps those of each duty apart.
  engine::WrittenList<IncidentStats> incidentsStats;
  std::vector<TeamMemberEvent> lastDutyMemberEvents;

  void SumBoughtUnits(ObjectType type, int amount);
  void SumBoughtUnits(const std::string& id, int amount);
  int GetBoughtUnitsOfTypeCount(ObjectType type) const;  // all of them, for other types than the three services
  int GetBoughtUnitsCount(std::string_view id) const;

  // An occurrence makes the entry in incidentsStats; all others need it. Each of the three outcomes adds the incident's
  // opinion.
  void NotifyIncidentOccurrence(const IncidentOutcome& incident);
  void NotifyIncidentResolved(const IncidentOutcome& incident);
  void NotifyIncidentFailed(const IncidentOutcome& incident);
  void NotifyIncidentTimedOut(const IncidentOutcome& incident);
  void ForgetOccurrence(const IncidentOutcome& incident);
  void SetIncidentStatisticInfo(const IncidentOutcome& incident, const StatisticInfo& info);
  // These two take only the one counter from the info.
  void AddIncidentImprisonedInfo(const IncidentOutcome& incident, const StatisticInfo& info);
  void AddIncidentHospitalizedInfo(const IncidentOutcome& incident, const StatisticInfo& info);
  // A member has one event of a type at most; death takes the place of an injury.
  void NotifyTeamMemberEvent(const std::shared_ptr<TeamMember>& member, TeamMemberEventType type);

  // Once, when the duty ends: what the incidents that left the map gave, and could have given.
  void SaveActiveReputationState();
  void CalculateFinancialAwards(int cityCareerPoints);
  // Adds a duty to this sum. Of big fires only the last added duty counts; members' events and removed incidents are
  // left out.
  void Add(const Statistics& duty);

  float OverallEfficiency() const;  // may be above 1
  int NumberOfIncidentsResolved() const;
  int NumberOfIncidentsTimedOut() const;
  int NumberOfIncidentsUnresolved() const;
  StatisticInfo GetStatisticInfo() const;

  // A search by an incident's id reads only the first entry that has it.
  float GetIncidentEffectiveness(std::string_view incidentId) const;
  int GetIncidentSolvedCount(std::string_view incidentId) const;
  int GetIncidentCount(std::string_view incidentId) const;
  SuccessShare GetTypeEffectiveness(std::string_view typeId) const;
  int GetTypeOccurrences(std::string_view typeId) const;
  int GetTypeResolved(std::string_view typeId) const;
  SuccessShare GetCategoryEffectiveness(std::string_view category) const;
  SuccessShare GetCategorySuccess(std::string_view category) const;  // the same without those that go on
  int GetCategoryOpinion(std::string_view category) const;
  float GetBigFireEffectivness() const;

 private:
  IncidentStats* FindEntry(const IncidentOutcome& incident);
  IncidentStats* EntryOrWarn(const IncidentOutcome& incident, std::string_view occasion);
  void CountOutcome(const IncidentOutcome& incident, int IncidentStats::*counter, std::string_view occasion);
};

}  // namespace corvantis
