/*
 * Keeps the counts of a duty and answers questions about them. An occurrence makes or raises an
 * entry in incidentsStats, found by district and type; outcomes, merges and casualty figures then
 * change that entry, and without one they only log a warning. The queries on incidents walk the
 * entries anew on each call, so no total is stored that could go stale. SaveActiveReputationState
 * reads another record, incidentsRemovedFromMap, and so has to run after the incidents were put
 * there. Add folds a duty into a sum, whose entries can then repeat a type and district.
 */
#include "level/stats/statistics.h"

#include <algorithm>
#include <cmath>

#include "catalogue/objecttype.h"
#include "config/config.h"
#include "config/economyconfig.h"
#include "config/gameconfig.h"
#include "config/simulationconfig.h"
#include "core/collections/saturate.h"
#include "engine/base/log.h"
#include "engine/base/type.h"
#include "engine/text/format.h"
#include "staff/teammember.h"

namespace corvantis {
namespace {

using Entries = engine::WrittenList<IncidentStats>;

// Sums over a choice of entries, built for one query and then dropped.
struct Totals {
  int occurrences = 0, resolved = 0, failed = 0, timedOut = 0, opinion = 0;

  void Add(const IncidentStats& entry) {
    AddSaturated(occurrences, entry.occurrences);
    AddSaturated(resolved, entry.resolved);
    AddSaturated(failed, entry.failed);
    AddSaturated(timedOut, entry.timedOut);
    AddSaturated(opinion, entry.opinion);
  }
  // The divisor is the occurrences, so incidents still open lower the share: 3 resolved of 5 give
  // 0.6, even if only 1 has failed.
  SuccessShare Effectiveness() const { return {resolved, occurrences, failed}; }
};

// Where the predicate picks no entry, all totals stay 0, and Effectiveness then converts to 1.
template <class Predicate>
Totals Sum(const Entries& entries, Predicate counts) {
  Totals totals;
  for (const IncidentStats& entry : entries)
    if (counts(entry)) totals.Add(entry);
  return totals;
}

Totals OfAll(const Entries& entries) {
  return Sum(entries, [](const IncidentStats&) { return true; });
}

Totals OfType(const Entries& entries, std::string_view typeId) {
  return Sum(entries, [&](const IncidentStats& entry) { return entry.incidentTypeId == typeId; });
}

// An entry that lists the category twice is still added once. An entry with several categories
// counts in each of them, so the totals of different categories can't be added up.
Totals OfCategory(const Entries& entries, std::string_view category) {
  return Sum(entries, [&](const IncidentStats& entry) {
    return std::ranges::count(entry.incidentTypeCategories, category) > 0;
  });
}

// The id is that of the incident which made the entry, so the totals cover all incidents counted
// in that entry, not the one incident alone.
Totals OfIncident(const Entries& entries, std::string_view incidentId) {
  Totals totals;
  const auto first = std::ranges::find(entries, incidentId, &IncidentStats::incidentId);
  if (first != entries.end()) totals.Add(*first);
  return totals;
}

// Null for what is none of the three services.
int Statistics::*BoughtUnitsOf(ObjectType type) {
  switch (type) {
    case ObjectType::POLICE:
      return &Statistics::boughtPoliceUnits;
    case ObjectType::MEDICAL:
      return &Statistics::boughtMedicUnits;
    case ObjectType::FIRE:
      return &Statistics::boughtFireWorkUnits;
    default:
      return nullptr;
  }
}

// Scenes that aren't active add nothing, neither their maximum nor what they earned.
int ReachableOpinionOf(const IncidentOutcome& incident) {
  int sum = 0;
  for (const IncidentOutcome::Scene& scene : incident.scenes)
    if (scene.isActive) AddSaturated(sum, ReachableOpinion(scene.maximumOpinionEffect, scene.finalOpinionEffect));
  return sum;
}

// Only the first scene decides, and the test for an empty list has to come before front(). A
// merged incident doesn't count as a big fire of its own.
bool IsBigFire(const IncidentOutcome& incident) {
  return !incident.scenes.empty() && incident.scenes.front().isBigFire && !incident.IsMerged();
}

}  // namespace

// Earnings above the maximum raise it: a maximum of 10 with 12.7 earned gives 12, with 7.5 earned
// it stays 10.
int ReachableOpinion(int maximum, float earned) { return std::max(maximum, Saturated(std::floor(earned))); }

void TeamMemberEvent::Describe(engine::Members<TeamMemberEvent>& m) {
  m("member", &TeamMemberEvent::member)("type", &TeamMemberEvent::type);
}

// Saved, and added up in sums.
constexpr std::pair<const char*, int Statistics::*> COUNTERS[] = {
    {"ticketsGivenValue", &Statistics::ticketsGivenValue},
    {"techworksSolvedCount", &Statistics::techworksSolvedCount},
    {"firesSolvedCount", &Statistics::firesSolvedCount},
    {"financialAwards", &Statistics::financialAwards},
    {"overtimePenalty", &Statistics::overtimePenalty},
    {"missionRewards", &Statistics::missionRewards},
    {"spentMoney", &Statistics::spentMoney},
    {"boughtDispatchers", &Statistics::boughtDispatchers},
    {"maxReputationToGet", &Statistics::maxReputationToGet},
    {"collectedPositivelyReputation", &Statistics::collectedPositivelyReputation},
    {"injuredMembersCount", &Statistics::injuredMembersCount},
    {"deathMembersCount", &Statistics::deathMembersCount},
    {"civiliansDeathCount", &Statistics::civiliansDeathCount},
    {"extingushedCells", &Statistics::extingushedCells},
    {"unansweredCount", &Statistics::unansweredCount},
    {"takenMoney", &Statistics::takenMoney},
};

void Statistics::Describe(engine::Members<Statistics>& m) {
  using S = Statistics;
  // Add walks the same table, so a counter entered there is both registered and summed. The fields
  // named below are those that Add treats in ways of their own; opinion, a float, wouldn't fit the
  // table's int pointers either.
  for (const auto& [name, counter] : COUNTERS) m(name, counter);
  m("opinion", &S::opinion)("bigFireOpinion", &S::bigFireOpinion)("bigFireMaxOpinion", &S::bigFireMaxOpinion);
  m("boughtUnits", &S::boughtUnits)("boughtPoliceUnits", &S::boughtPoliceUnits);
  m("boughtFireWorkUnits", &S::boughtFireWorkUnits)("boughtMedicUnits", &S::boughtMedicUnits);
  m("boughtUnitsOfId", &S::boughtUnitsOfId)("incidentsStats", &S::incidentsStats);
  m("lastDutyMemberEvents", &S::lastDutyMemberEvents);
}

// The total rises for every type, a service's own counter only for the three services.
void Statistics::SumBoughtUnits(ObjectType type, int amount) {
  if (const auto counter = BoughtUnitsOf(type)) AddSaturated(this->*counter, amount);
  AddSaturated(boughtUnits, amount);
}

// An id not seen before starts at 0, as the map's operator[] creates it.
void Statistics::SumBoughtUnits(const std::string& id, int amount) { AddSaturated(boughtUnitsOfId[id], amount); }

int Statistics::GetBoughtUnitsOfTypeCount(ObjectType type) const {
  const auto counter = BoughtUnitsOf(type);
  return counter ? this->*counter : boughtUnits;
}

// Looks up with find, so that asking for an unknown id doesn't create an entry for it. The map's
// std::less<> lets a string_view be compared without making a string.
int Statistics::GetBoughtUnitsCount(std::string_view id) const {
  const auto found = boughtUnitsOfId.find(id);
  return found == boughtUnitsOfId.end() ? 0 : found->second;
}

// Goes through Change() because callers write through the returned pointer. That pointer leads
// into the vector and is good only until entries are added, so it must not be kept.
IncidentStats* Statistics::FindEntry(const IncidentOutcome& incident) {
  std::vector<IncidentStats>& entries = incidentsStats.Change();
  const auto found = std::ranges::find_if(entries, [&](const IncidentStats& entry) {
    return entry.districtId == incident.districtId && entry.incidentTypeId == incident.typeId;
  });
  return found == entries.end() ? nullptr : &*found;
}

// The occasion serves the log alone; callers have to handle null themselves.
IncidentStats* Statistics::EntryOrWarn(const IncidentOutcome& incident, std::string_view occasion) {
  IncidentStats* entry = FindEntry(incident);
  if (!entry)
    engine::LogWarning(engine::Format("Cannot add stats for incident '{0}' at district {1} ({2})", incident.typeId,
                                      incident.districtId, occasion));
  return entry;
}

// A further incident of the same type and district only raises the count; the entry keeps the id
// and categories of the first.
void Statistics::NotifyIncidentOccurrence(const IncidentOutcome& incident) {
  if (IncidentStats* entry = FindEntry(incident)) {
    AddSaturated(entry->occurrences, 1);
  } else {
    incidentsStats.Change().push_back({.incidentId = incident.incidentId,
                                       .incidentTypeId = incident.typeId,
                                       .incidentTypeCategories = incident.categories,
                                       .districtId = incident.districtId,
                                       .occurrences = 1});
  }
}

// The member pointer chooses which outcome is raised. Occurrences stay untouched, since the
// incident was counted when it occurred. The opinion is turned into an int for each incident
// before it is added, so the entry holds a sum of whole numbers.
void Statistics::CountOutcome(const IncidentOutcome& incident, int IncidentStats::*counter, std::string_view occasion) {
  IncidentStats* entry = EntryOrWarn(incident, occasion);
  if (!entry) return;
  AddSaturated(entry->*counter, 1);
  AddSaturated(entry->opinion, Saturated(incident.opinionEffect));
}

void Statistics::NotifyIncidentResolved(const IncidentOutcome& incident) {
  CountOutcome(incident, &IncidentStats::resolved, "RESOLVED");
}

void Statistics::NotifyIncidentFailed(const IncidentOutcome& incident) {
  CountOutcome(incident, &IncidentStats::failed, "FAILED");
}

void Statistics::NotifyIncidentTimedOut(const IncidentOutcome& incident) {
  CountOutcome(incident, &IncidentStats::timedOut, "TIMEOUT");
}

// Takes back the occurrence of a merged incident, which would otherwise weigh on the share as one
// never resolved: with 3 resolved, going from 4 occurrences to 3 lifts it from 0.75 to 1. The
// entry stays even when its count reaches 0.
void Statistics::ForgetOccurrence(const IncidentOutcome& incident) {
  if (IncidentStats* entry = EntryOrWarn(incident, "MERGED")) AddSaturated(entry->occurrences, -1);
}

// Adds to what the entry already holds, so passing the same figures twice counts them twice.
void Statistics::SetIncidentStatisticInfo(const IncidentOutcome& incident, const StatisticInfo& info) {
  if (IncidentStats* entry = EntryOrWarn(incident, "SETSTATS")) entry->info += info;
}

// Passes on a fresh info in which the other counters are 0 and so add nothing.
void Statistics::AddIncidentImprisonedInfo(const IncidentOutcome& incident, const StatisticInfo& info) {
  SetIncidentStatisticInfo(incident, {.imprisoned = info.imprisoned});
}

void Statistics::AddIncidentHospitalizedInfo(const IncidentOutcome& incident, const StatisticInfo& info) {
  SetIncidentStatisticInfo(incident, {.hospitalized = info.hospitalized});
}

// Members are compared by pointer. A death finds an earlier injury of the same member and
// overwrites its type, so INJURED followed by DEAD leaves one event, DEAD. A repeated event finds
// itself and changes nothing.
void Statistics::NotifyTeamMemberEvent(const std::shared_ptr<TeamMember>& member, TeamMemberEventType type) {
  using enum TeamMemberEventType;
  const auto earlier = std::ranges::find_if(lastDutyMemberEvents, [&](const TeamMemberEvent& event) {
    return event.member == member && (event.type == type || (type == DEAD && event.type == INJURED));
  });
  if (earlier == lastDutyMemberEvents.end())
    lastDutyMemberEvents.push_back({member, type});
  else
    earlier->type = type;
}

// Adds to the counters instead of setting them, so a second call would count the same incidents
// again.
void Statistics::SaveActiveReputationState() {
  float positive = 0;
  for (const IncidentOutcome& incident : incidentsRemovedFromMap) {
    // Losses don't reduce the positive sum, while the reachable opinion below is added for each
    // incident, whatever its effect was.
    if (incident.opinionEffect > 0) positive += incident.opinionEffect;
    AddSaturated(maxReputationToGet, ReachableOpinionOf(incident));
    if (!IsBigFire(incident)) continue;
    // Here losses do count, so this sum can fall below 0; GetBigFireEffectivness clamps the
    // result.
    bigFireOpinion += incident.opinionEffect;
    AddSaturated(bigFireMaxOpinion, Config::instance().devConfig.bigFire->bigFireBasicOpinion);
  }
  // Converted once, after the loop, so that fractions add up first: two incidents with 0.5 each
  // give 1.
  AddSaturated(collectedPositivelyReputation, Saturated(positive));
}

// Replaces the earlier award, so calling it again doesn't pile awards up.
void Statistics::CalculateFinancialAwards(int cityCareerPoints) {
  financialAwards = Config::instance().devConfig.game->economy->AwardFor(cityCareerPoints);
}

void Statistics::Add(const Statistics& duty) {
  opinion += duty.opinion;
  for (const auto& [name, counter] : COUNTERS) AddSaturated(this->*counter, duty.*counter);
  // SumBoughtUnits raises boughtUnits along with the service's counter. Adding that total
  // separately as well would count these units twice.
  for (const ObjectType type : {ObjectType::POLICE, ObjectType::FIRE, ObjectType::MEDICAL})
    SumBoughtUnits(type, duty.GetBoughtUnitsOfTypeCount(type));
  for (const auto& [id, count] : duty.boughtUnitsOfId) SumBoughtUnits(id, count);
  bigFireOpinion = duty.bigFireOpinion;
  bigFireMaxOpinion = duty.bigFireMaxOpinion;
  std::vector<IncidentStats>& entries = incidentsStats.Change();
  // Entries are appended without merging those of equal type and district. Queries by type or
  // category add up all that match, so they still cover every duty in the sum.
  entries.insert(entries.end(), duty.incidentsStats.begin(), duty.incidentsStats.end());
}

// Gives 0 where nothing could be earned, unlike SuccessShare, which gives 1 for nothing. With 30
// collected of 40 it is 0.75.
float Statistics::OverallEfficiency() const {
  return maxReputationToGet ? static_cast<float>(collectedPositivelyReputation) / maxReputationToGet : 0;
}

int Statistics::NumberOfIncidentsResolved() const { return OfAll(incidentsStats).resolved; }
int Statistics::NumberOfIncidentsTimedOut() const { return OfAll(incidentsStats).timedOut; }

// Counts all that isn't resolved: failed, timed out and still open. The subtraction is done in
// double, so it can't overflow an int before the result is brought back into range.
int Statistics::NumberOfIncidentsUnresolved() const {
  const Totals all = OfAll(incidentsStats);
  return Saturated(double(all.occurrences) - all.resolved);
}

StatisticInfo Statistics::GetStatisticInfo() const {
  StatisticInfo sum;
  for (const IncidentStats& entry : incidentsStats) sum += entry.info;
  return sum;
}

// The share becomes a plain float here; an unknown id gives 1.
float Statistics::GetIncidentEffectiveness(std::string_view incidentId) const {
  return OfIncident(incidentsStats, incidentId).Effectiveness();
}

int Statistics::GetIncidentSolvedCount(std::string_view incidentId) const {
  return OfIncident(incidentsStats, incidentId).resolved;
}

int Statistics::GetIncidentCount(std::string_view incidentId) const {
  return OfIncident(incidentsStats, incidentId).occurrences;
}

SuccessShare Statistics::GetTypeEffectiveness(std::string_view typeId) const {
  return OfType(incidentsStats, typeId).Effectiveness();
}

int Statistics::GetTypeOccurrences(std::string_view typeId) const { return OfType(incidentsStats, typeId).occurrences; }

int Statistics::GetTypeResolved(std::string_view typeId) const { return OfType(incidentsStats, typeId).resolved; }

SuccessShare Statistics::GetCategoryEffectiveness(std::string_view category) const {
  return OfCategory(incidentsStats, category).Effectiveness();
}

// Divides by resolved plus failed instead of by occurrences. With 6 occurrences, 3 resolved and 1
// failed this gives 0.75, where GetCategoryEffectiveness gives 0.5. The sum is formed in double so
// that it can't overflow.
SuccessShare Statistics::GetCategorySuccess(std::string_view category) const {
  const Totals all = OfCategory(incidentsStats, category);
  return {all.resolved, Saturated(double(all.resolved) + all.failed), all.failed};
}

int Statistics::GetCategoryOpinion(std::string_view category) const {
  return OfCategory(incidentsStats, category).opinion;
}

// Gives 1 where no big fire was recorded, which also avoids dividing by 0. An opinion of 15 out of
// 20 gives 0.75, a negative one 0.
float Statistics::GetBigFireEffectivness() const {
  return bigFireMaxOpinion ? std::clamp(bigFireOpinion / bigFireMaxOpinion, 0.0f, 1.0f) : 1;
}

}  // namespace corvantis
