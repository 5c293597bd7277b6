/*
 * Words the standing of an objective from the script that checks its progress. The script is split
 * into a function name and an argument, and the name picks a measure. CountIncidents then gathers
 * the matching entries of the objective's duties by incident name. StandingOf adds them up and
 * puts the single incidents in brackets behind the sum.
 */
#include "ui/management/info/objectivestanding.h"

#include <algorithm>
#include <map>

#include "core/text/localformat.h"
#include "core/text/lxmanager.h"
#include "incidents/live/incidentinstance.h"
#include "model/stats/statistics.h"
#include "story/objectives/genericobjective.h"

namespace corvantis {
namespace {

// What a measure counts in the incidents of one type. Without a total it is a limit.
struct Measure {
  std::string_view function;
  int (*count)(const IncidentStats&);
  // Null marks a limit, which takes no argument and counts in incidents of every type.
  bool (*fits)(const IncidentStats&, const std::string& argument) = nullptr;
};
// A function that is not listed here gives an empty standing.
constexpr Measure MEASURES[] = {
    {"CheckCivilDeaths", [](const IncidentStats& entry) { return entry.info.dead.value; }},
    {"CheckTimedOut", [](const IncidentStats& entry) { return entry.timedOut; }},
    {"CheckEffectivenessOfType", [](const IncidentStats& entry) { return entry.resolved; },
     [](const IncidentStats& entry, const std::string& type) { return entry.incidentTypeId == type; }},
    {"CheckEffectivenessOfCategory", [](const IncidentStats& entry) { return entry.resolved; },
     [](const IncidentStats& entry, const std::string& category) {
       return std::ranges::count(entry.incidentTypeCategories, category) > 0;
     }},
};

struct Counted {
  int count = 0, total = 0;
};

// By their names, since a type has an entry for each district and duty.
std::map<std::string, Counted> CountIncidents(const Measure& measure, const std::string& argument,
                                              const Statistics& duties) {
  std::map<std::string, Counted> incidents;
  for (const IncidentStats& entry : duties.incidentsStats) {
    const int count = measure.count(entry);
    // For a share, a fitting entry counts even with nothing resolved, since its occurrences belong
    // to the total. For a limit, an entry that adds nothing is skipped, so its name does not
    // appear.
    if (measure.fits ? !measure.fits(entry, argument) : count == 0) continue;
    // A limit prefers the wording for a lost incident if there is one; a share keeps the usual
    // wording.
    const int wording = measure.fits || !entry.lostWording ? entry.wording : entry.lostWording;
    Counted& counted =
        incidents[IncidentInstance::TextIn(wording, engine::Format("incident.{0}.{0}", entry.incidentTypeId))];
    // Entries with the same name are added up: 1 of 2 in one district and 2 of 3 in another make 3
    // of 5.
    counted.count += count;
    counted.total += entry.occurrences;
  }
  return incidents;
}

}  // namespace

std::string StandingOf(const GenericObjective& objective) {
  const std::string& script = objective.progressCheckFunction;
  // In "CheckEffectivenessOfType(fire)" the brackets are at 24 and 29, so the name is the first 24
  // characters and the argument has 29 - 24 - 1 = 4.
  const size_t open = script.find('('), close = script.find(')');
  const auto measure = std::ranges::find(MEASURES, std::string_view(script).substr(0, open), &Measure::function);
  if (objective.completionState != ObjectiveCompletionState::IN_PROGRESS || measure == std::end(MEASURES)) return {};
  std::string named;  // of a share only what lowers it
  Counted sum;
  for (const auto& [name, counted] :
       CountIncidents(*measure, script.substr(open + 1, close - open - 1), objective.Duties())) {
    sum.count += counted.count;
    sum.total += counted.total;
    // Fully resolved incidents are not named but are already in the sums: 3 of 3 and 1 of 2 give 4
    // of 5, with only the second in brackets.
    if (measure->fits && counted.count == counted.total) continue;
    named += (named.empty() ? "" : ", ") +
             (measure->fits ? LXManager::GetFormat("text.info.resolvedOf", name, counted.count, counted.total)
                            : engine::Format("{0} {1}", name, counted.count));
  }
  std::string standing = LXManager::Get("text.info.nothingCounted");
  if (sum.total > 0)
    standing =
        measure->fits ? LXManager::GetFormat("text.info.ofAll", sum.count, sum.total) : std::to_string(sum.count);
  if (!named.empty()) standing += " (" + named + ")";
  return LXManager::GetFormat("text.info.standing", standing);
}

}  // namespace corvantis
