#include "level/leveldata.h"

#include <algorithm>

#include "calendar/scriptedevent.h"
#include "calendar/ticks.h"
#include "city/facilityinstance.h"
#include "city/poi/spawnedpois.h"
#include "config/careerconfig.h"
#include "config/config.h"
#include "config/economyconfig.h"
#include "config/gameconfig.h"
#include "config/incidentsconfig.h"
#include "content/calls/allcallsonce.h"
#include "content/calls/callids.h"
#include "content/people/persondetails.h"
#include "engine/base/log.h"
#include "engine/base/type.h"
#include "level/playthrough.h"
#include "level/progressdata.h"
#include "level/saves/savedata.h"
#include "level/stats/statistics.h"
#include "level/weatherforecast.h"
#include "mails/mailinstance.h"
#include "map/records/districtsdata.h"
#include "staff/dispatcher.h"
#include "staff/gearinstance.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "staff/vehicleinstance.h"
#include "story/objectives/genericobjective.h"
#include "story/storymodule.h"

namespace corvantis {

void LevelData::DevSettings::Describe(engine::Members<DevSettings>& m) {
  m("incidentNullPopularities", &DevSettings::incidentNullPopularities);
}

void LevelData::CampaignData::Describe(engine::Members<CampaignData>& m) {
  using C = CampaignData;
  m("isCampaignPlay", &C::isCampaignPlay)("campaignCityName", &C::campaignCityName);
  m("daughterSchoolDistrict", &C::daughterSchoolDistrict)("daughterSchoolPoi", &C::daughterSchoolPoi);
  m("wife", &C::wife)("daughter", &C::daughter)("startDate", &C::startDate);
}

void LevelData::Describe(engine::Members<LevelData>& m) {
  using L = LevelData;
  m("cheatsUsed", &L::cheatsUsed)("devSettings", &L::devSettings)("campaignData", &L::campaignData);
  m("progressData", &L::progressData)("boss", &L::boss)("articleSender", &L::articleSender)("player", &L::player);
  m("spawnNewSquads", &L::spawnNewSquads);
  m("incidentTimesMin", &L::incidentTimesMin)("incidentTimesMax", &L::incidentTimesMax);
  m("startDateTs", &L::startDateTs)("dutyNumber", &L::dutyNumber)("stage", &L::stage);
  m("dutiesFromStartingStage", &L::dutiesFromStartingStage)("currentCallLevel", &L::currentCallLevel);
  m("readyToPromotion", &L::readyToPromotion)("anyCallLimit", &L::anyCallLimit);
  m("isScenario", &L::isScenario)("scenarioId", &L::scenarioId)("scenarioDifficulty", &L::scenarioDifficulty);
  m("squads", &L::squads)("members", &L::members)("injuredMembers", &L::injuredMembers)("vehicles", &L::vehicles);
  m("FacilityInstances", &L::FacilityInstances)("gears", &L::gears)("buyableMembers", &L::buyableMembers);
  m("mails", &L::mails)("mailBox", &L::mailBox)("dispatchers", &L::dispatchers);
  m("districtsData", &L::districtsData)("neighboursData", &L::neighboursData);
  m("districtsNamesWithInitializedSquads", &L::districtsNamesWithInitializedSquads);
  m("activeStatistics", &L::activeStatistics)("dutiesStatistics", &L::dutiesStatistics);
  m("unitGroups", &L::unitGroups)("allObjectives", &L::allObjectives)("eventQueue", &L::eventQueue);
  m("storyModulesList", &L::storyModulesList)("callGenerator", &L::callGenerator);
  m("careerPointsVehiclesUsed", &L::careerPointsVehiclesUsed)("currentSMLevel", &L::currentSMLevel);
  m("currentStoryModulesList", &L::currentStoryModulesList);
  m("notReloadableStoryModules", &L::notReloadableStoryModules);
  m("lonelyStoryModuleActive", &L::lonelyStoryModuleActive)("weatherData", &L::weatherData)("isNight", &L::isNight);
  m("are991CallsEnable", &L::are991CallsEnable)("answerCalls", &L::answerCalls)("careerPoints", &L::careerPoints);
  m("distictNeighberCostMin", &L::distictNeighberCostMin)("distictNeighberCostMax", &L::distictNeighberCostMax);
  m("monthFreeGameCustomize", &L::monthFreeGameCustomize)("dayFreeGameCustomize", &L::dayFreeGameCustomize);
  m("NamePersonFreeGame", &L::NamePersonFreeGame)("LastNamePersonFreeGame", &L::LastNamePersonFreeGame);
  m("incidentFactor", &L::incidentFactor)("money", &L::money)("baseIncome", &L::baseIncome);
  m("forceAreaExpand", &L::forceAreaExpand)("dificulty", &L::dificulty)("showTutorial", &L::showTutorial);
  m("spawnedPois", &L::spawnedPois)("saveVersion", &L::saveVersion);
  m("playersSave", &L::playersSave);
  m("saveCreateBy", &L::saveCreateBy);
  m("saveCreateByPreLast", &L::saveCreateByPreLast)("customConfig", &L::customConfig);
  m("createShortsSaveWitchOutBounds", &L::createShortsSaveWitchOutBounds);
  m("freeGameCitySugestionOsmId", &L::freeGameCitySugestionOsmId)("wasLogin", &L::wasLogin);
}

LevelData::LevelData()
    : progressData(std::make_shared<ProgressData>()),
      spawnedPois(std::make_shared<SpawnedPois>()),
      startDateTs(ToTicks(engine::TheClock().Now())) {
  const DevConfig& config = Config::instance().devConfig;
  money = config.game->economy->initialMoney;
  baseIncome = config.game->economy->baseIncome;
  distictNeighberCostMin = config.game->careerPointsConfig->distictNeighberCostMinFake;
  distictNeighberCostMax = config.game->careerPointsConfig->distictNeighberCostMaxFake;
  incidentTimesMin = config.incidents->incidentTimesMin;
  incidentTimesMax = config.incidents->incidentTimesMax;
}

std::vector<std::shared_ptr<PersonResource>> LevelData::ReserveMembers() const {
  std::vector<std::shared_ptr<PersonResource>> reserve;
  for (const auto& member : members)
    if (member->assignedSquad.expired()) reserve.push_back(member);
  for (const auto& dispatcher : dispatchers)
    if (std::ranges::count(reserve, dispatcher) == 0) reserve.push_back(dispatcher);
  return reserve;
}

std::vector<std::shared_ptr<VehicleInstance>> LevelData::ReserveVehicles() const {
  std::vector<std::shared_ptr<VehicleInstance>> reserve;
  for (const auto& vehicle : vehicles)
    if (vehicle->assignedSquad.expired()) reserve.push_back(vehicle);
  return reserve;
}

int LevelData::GetCallCount() const {
  int count = 0;
  for (const auto& module : storyModulesList)
    if (module->IsInProgress()) count += module->GetCallCount();
  return count;
}

AllCallsOnce& LevelData::GetCallGenerator() {
  if (!callGenerator) callGenerator = std::make_shared<AllCallsOnce>(GetAllCallsIds(are991CallsEnable));
  return *callGenerator;
}

std::vector<std::string> LevelData::GetStoryModulesIds() const {
  std::vector<std::string> ids;
  for (const auto& module : storyModulesList) ids.push_back(module->id);
  return ids;
}

void LevelData::CheckItIsOk() const {
  for (const auto& member : members)
    if (const auto squad = member->assignedSquad.lock(); squad && std::ranges::count(squads, squad) == 0)
      engine::LogError("there exists teamMember that have squad witch one is not in squadsList How this is posible.");
  if (!Playthrough::current || !Playthrough::current->unitsStand) return;
  for (const auto& squad : squads)
    if (squad->vehicle && !squad->unit) engine::LogError("squad not have unit why this is error");
}

}  // namespace corvantis
