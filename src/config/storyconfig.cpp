#include "config/storyconfig.h"

#include "engine/base/type.h"

namespace corvantis {

void StoryModuleConfig::Describe(engine::Members<StoryModuleConfig>& m) {
  using C = StoryModuleConfig;
  m("StoryModulesPath", &C::StoryModulesPath)("StartModuleName", &C::StartModuleName);
  m("ChanceFor1SM", &C::ChanceFor1SM)("ChanceFor2SM", &C::ChanceFor2SM)("YearLength", &C::YearLength);
}

void StoryModulesConfig::Describe(engine::Members<StoryModulesConfig>& m) {
  using C = StoryModulesConfig;
  m("printActiveStoryModules", &C::printActiveStoryModules)("campaign", &C::campaign)("freegame", &C::freegame);
  m("sc", &C::sc)("scenariosDirectory", &C::scenariosDirectory)("scenarioEasy", &C::scenarioEasy);
  m("scenarioMid", &C::scenarioMid)("scenarioHard", &C::scenarioHard);
}

void TimeToDuty::Describe(engine::Members<TimeToDuty>& m) {
  using C = TimeToDuty;
  m("startYear", &C::startYear)("startMonth", &C::startMonth)("startDay", &C::startDay)("endYear", &C::endYear);
  m("endMonth", &C::endMonth)("endDay", &C::endDay)("dutyStart", &C::dutyStart)("dutyEnd", &C::dutyEnd);
}

void TimeCampaneConfig::Describe(engine::Members<TimeCampaneConfig>& m) {
  using C = TimeCampaneConfig;
  m("listTimeToDuty", &C::listTimeToDuty);
}

void TutorialsConfig::Describe(engine::Members<TutorialsConfig>& m) {
  using C = TutorialsConfig;
  m("tutorialIncidentId", &C::tutorialIncidentId)("tutorialCallIds", &C::tutorialCallIds);
  m("shootoutIncidentId", &C::shootoutIncidentId)("tutorialFireSize", &C::tutorialFireSize);
  m("zoomForFire", &C::zoomForFire)("zoomForSeach", &C::zoomForSeach)("zoomForShootout", &C::zoomForShootout);
  m("zoomForVip", &C::zoomForVip)("skipFinishedTutorials", &C::skipFinishedTutorials)("onlyFocus", &C::onlyFocus);
  m("alwaysUseConfirmButtons", &C::alwaysUseConfirmButtons);
}

void MailConfig::Describe(engine::Members<MailConfig>& m) {
  using C = MailConfig;
  m("sendAlwaysMails", &C::sendAlwaysMails);
  m("sendVehicleUnlockMailsFromDutyNumber", &C::sendVehicleUnlockMailsFromDutyNumber);
  m("goodJobDuties", &C::goodJobDuties)("goodJobEfficiency", &C::goodJobEfficiency)("badJobDuties", &C::badJobDuties);
  m("badJobEfficiency", &C::badJobEfficiency)("beerEfficiency", &C::beerEfficiency);
  m("injuredmanDaysAtHospital", &C::injuredmanDaysAtHospital)("outnumberedEfficiency", &C::outnumberedEfficiency);
  m("boredDays", &C::boredDays);
}

}  // namespace corvantis
