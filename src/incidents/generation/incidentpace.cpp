/*
 * Works out when the next random incident of a duty is due. The spawner counts timeToNextIncident
 * down every frame and asks CheckForNewIncident, which looks first at the load of scenes on the
 * units and then at the countdown. Each new countdown is drawn at random between two bounds. These
 * come from the career points or, where a developer forces it, from the number of the duty.
 */
#include "incidents/generation/incidentpace.h"

#include <algorithm>

#include "calendar/timecontroller.h"
#include "config/config.h"
#include "config/dificultysconfig.h"
#include "config/gameconfig.h"
#include "config/incidentsconfig.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "incidents/generation/typechoosers.h"
#include "level/leveldata.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"

namespace corvantis {
namespace {

const IncidentsConfig& PaceConfig() { return *Config::instance().devConfig.incidents; }

DificultyConfig DifficultyOf(const LevelData& level) {
  return Config::instance().devConfig.game->dificultyConfig->GetDificulty(level.dificulty);
}

// Of the districts in which the city's campaign begins.
int CarrerPointOnStartForCampane(const DistrictsData& city) {
  int points = 0;
  if (city.stagesDistricts.empty()) return points;
  for (const auto& area : city.areas)
    if (std::ranges::count(city.stagesDistricts.front().list, area->id)) points += area->CareerPoints();
  return points;
}

}  // namespace

// Keeps a reference, so the level must outlive the pace; changes to it count from the next draw
// on.
IncidentPace::IncidentPace(const LevelData& level) : level_(level), rng_(NewIncidentRandom()) {}

// From 5 to 15 game seconds.
float IncidentPace::FirstDelay() { return static_cast<float>(rng_.NextDouble()) * 10 + 5; }

// The caller lets the countdown run on below zero while there is a reason to wait, so an incident
// that fell due comes at the first check without one. The new countdown replaces the deficit: a
// long wait brings one incident, not several. With instantIncidents every call says yes and the
// countdown stays untouched.
bool IncidentPace::CheckForNewIncident(Load load, int cityCareerPoints) {
  if (PaceConfig().instantIncidents) return true;
  if (const char* reason = ReasonToWait(load)) {
    // Without the flag the reason would be logged every frame. It is cleared only when the next
    // incident is let through.
    if (!std::exchange(blockLogged_, true)) engine::Log(reason);
    return false;
  }
  if (timeToNextIncident >= 0) return false;
  timeToNextIncident = CalculateTimeToNextIncident(cityCareerPoints);
  blockLogged_ = false;
  return true;
}

const char* IncidentPace::ReasonToWait(Load load) const {
  // With a difficulty of 2 and 3 units, 6 scenes still let an incident through and 7 don't.
  if (Config::instance().devConfig.game->difficulty * load.units < load.scenes)
    return "113SpawnIncidentBlock becaus old dificulty GameManager.instance.sceneList.Count > "
           "GameManager.instance.unitList.Count * Config.instance.devConfig.game.difficulty";
  if (load.scenes > load.units && DifficultyOf(level_).limitsIncidentsLikeUnitsCount)
    return "119SpawnIncidentBlock becaus "
           "Config.instance.devConfig.game.dificultyConfig.GetDificulty(levelData.dificulty)"
           ".limitsIncidentsLikeUnitsCount && GameManager.instance.sceneList.Count > "
           "GameManager.instance.unitList.Count";
  return nullptr;
}

double IncidentPace::CalculateTimeToNextIncident(int cityCareerPoints) {
  // Unset means the formula by career points, just without the log line below.
  const Interval interval = forceToNewSystem.value_or(true) ? NewSystemInterval(cityCareerPoints) : OldSystemInterval();
  const float divisor = DifficultyOf(level_).divineTimeToNextIncident;
  // A mean of 100 with a deviation of 0.2 gives 80 to 120; a divisor of 2 makes that 40 to 60.
  const float min = interval.min / divisor, max = interval.max / divisor;
  const double time = rng_.NextDouble() * (max - min) + min;
  if (forceToNewSystem) engine::Log(engine::Format("Time to next incident: {0}, from {1} to {2}", time, min, max));
  return time;
}

// Two straight lines that meet at the break point.
float IncidentPace::IncidentsPerDuty(float careerPoints) {
  const IncidentsConfig& config = PaceConfig();
  // With 2 basic incidents, a break point of 100 and slopes of 0.1 and 0.05, 300 points give 2 +
  // 10 + 10 = 22. Up to the break point the second line adds nothing.
  const float onFirstLine = std::min(careerPoints, config.breakPoint);
  return config.basicAmountOfIncidents + config.firstLineMultipier * onFirstLine +
         config.secondLineMultipier * (careerPoints - onFirstLine);
}

// The city's points or, by a setting, those that the player has earned. A campaign adds to these only the points of its
// first districts.
int IncidentPace::CountedCareerPoints(int cityCareerPoints) const {
  if (!PaceConfig().calculateAmountOfIncidentByEarnedCP) return cityCareerPoints;
  const bool isCampaign = level_.campaignData.isCampaignPlay && level_.neighboursData;
  return level_.careerPoints + (isCampaign ? CarrerPointOnStartForCampane(*level_.neighboursData) : cityCareerPoints);
}

IncidentPace::Interval IncidentPace::NewSystemInterval(int cityCareerPoints) const {
  const auto points = static_cast<float>(CountedCareerPoints(cityCareerPoints));
  // At least one incident per duty, which also keeps the division below from a zero or negative
  // amount.
  const float amount = std::max(1.f, IncidentsPerDuty(points) * level_.incidentFactor);
  const float mean = TimeController::DutyTime() / amount, deviation = PaceConfig().timeToIncidentDeviation;
  return {mean * (1 - deviation), mean * (1 + deviation)};
}

IncidentPace::Interval IncidentPace::OldSystemInterval() const {
  // The first duty has a multiplier of 1. With a deltaIncidents of 0.1 the eleventh has 2, which
  // halves both bounds.
  const float incidentsMultiplier = PaceConfig().deltaIncidents * (level_.dutyNumber - 1) + 1;
  const float factor = PaceConfig().reducingIncidents / incidentsMultiplier * TimeController::GTS_TO_REAL_TIME;
  return {factor * level_.incidentTimesMin, factor * level_.incidentTimesMax};
}

}  // namespace corvantis
