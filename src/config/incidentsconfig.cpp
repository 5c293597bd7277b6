/*
 * Registers the settings for incidents and calls, and those for scripting, with the engine by
 * pairing a name with a member pointer for each field. The two Describe functions are independent
 * and share no state. They only describe the fields: defaults are not set and values are not
 * checked here.
 */
#include "config/incidentsconfig.h"

#include "engine/base/type.h"

namespace corvantis {

void IncidentsConfig::Describe(engine::Members<IncidentsConfig>& m) {
  using C = IncidentsConfig;
  // Each call on m returns something that can be called again, which is what allows the chaining.
  // How the pairs are split over lines has no effect, but their order is the order of
  // registration.
  m("callsImportSpreadSheetId", &C::callsImportSpreadSheetId)("instantIncidents", &C::instantIncidents);
  m("generateIncidents", &C::generateIncidents)("generateCalls", &C::generateCalls);
  m("timeBetweenReminders", &C::timeBetweenReminders)("delayForCallerCaptionSec", &C::delayForCallerCaptionSec);
  m("incidentsDB", &C::incidentsDB)("genericScenesIncidentId", &C::genericScenesIncidentId)("callsDB", &C::callsDB);
  m("calls911DB", &C::calls911DB)("testConversation", &C::testConversation);
  m("generateAAROverview", &C::generateAAROverview)("showIncidentTooltip", &C::showIncidentTooltip);
  m("showAARInIncidentTooltip", &C::showAARInIncidentTooltip)("defaultSearchWorkAmount", &C::defaultSearchWorkAmount);
  m("bigSearchArea", &C::bigSearchArea)("searchSpaceBetweanSearch", &C::searchSpaceBetweanSearch);
  m("maxDistanceFromCityCenterForBigSearch", &C::maxDistanceFromCityCenterForBigSearch);
  // The two bounds are registered as unrelated fields, so nothing at this point makes sure that
  // the minimum stays below the maximum.
  m("incidentTimesMin", &C::incidentTimesMin)("incidentTimesMax", &C::incidentTimesMax);
  m("reducingIncidents", &C::reducingIncidents)("deltaIncidents", &C::deltaIncidents);
  m("incidentMovementSpeedModifier", &C::incidentMovementSpeedModifier)("callTimeoutPenalty", &C::callTimeoutPenalty);
  m("dutyTimeStopGeneratingIncidentsOffset", &C::dutyTimeStopGeneratingIncidentsOffset)("breakPoint", &C::breakPoint);
  m("basicAmountOfIncidents", &C::basicAmountOfIncidents)("firstLineMultipier", &C::firstLineMultipier);
  m("secondLineMultipier", &C::secondLineMultipier)("timeToIncidentDeviation", &C::timeToIncidentDeviation);
  m("timeStartWarningTimeOut", &C::timeStartWarningTimeOut)("seed", &C::seed);
  m("minIncidentDistanceFromUnits", &C::minIncidentDistanceFromUnits);
  m("minCallDistanceFromUnits", &C::minCallDistanceFromUnits)("distanceToDetectPolice", &C::distanceToDetectPolice);
  m("nearByRoadVersion2Min", &C::nearByRoadVersion2Min)("nearByRoadVersion2Max", &C::nearByRoadVersion2Max);
  m("nearByRoadVersion2SquareToSearchRoad", &C::nearByRoadVersion2SquareToSearchRoad)("categories", &C::categories);
  m("calculateAmountOfIncidentByEarnedCP", &C::calculateAmountOfIncidentByEarnedCP)("skipSpeed", &C::skipSpeed);
}

void ScriptingConfig::Describe(engine::Members<ScriptingConfig>& m) {
  using C = ScriptingConfig;
  // With a single field the chain has one link. Another field needs its own pair here to become
  // known to Members.
  m("funcCallVerification", &C::funcCallVerification);
}

}  // namespace corvantis
