#include "level/setup.h"

#include "city/cityarea.h"
#include "city/district.h"
#include "content/calls/allcallsonce.h"
#include "content/calls/callids.h"
#include "content/people/persondetails.h"
#include "core/serialization/serializer.h"
#include "core/text/lxmanager.h"
#include "core/update/scenesingleton.h"
#include "engine/scene/world.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "level/mails.h"
#include "level/playthrough.h"
#include "map/records/districtsdata.h"
#include "map/web/webservicemanager.h"
#include "staff/dispatcher.h"

namespace corvantis::LevelDataHelper {
namespace {

// Made by the first query; it outlives the scenes.
class QueryRunner final : public SceneSingleton<QueryRunner> {};

void ShowIncidentStats(std::optional<int64_t> district, bool withoutSelectingDistrict) {
  IncidentStatsRequested(district, withoutSelectingDistrict);
  IncidentStatsListUpdate(district);
}

std::shared_ptr<DistrictsData> DistrictsIn(const WebServiceManager::Response& response) {
  if (!response.IsOk()) throw std::runtime_error("no server has the districts");
  auto districts = Serializer::ParseJsonFast<DistrictsData>(response.request.body);
  if (!districts) throw std::runtime_error("the answer holds no districts");
  districts->Check();
  return districts;
}

}  // namespace

std::shared_ptr<LevelData> ScenarioLevelData(std::shared_ptr<DistrictsData> districtsData,
                                             std::shared_ptr<LevelData> loadedData) {
  LevelData& level = *loadedData;
  PersonDetails::Builder::InitializeNames(districtsData.get());
  level.districtsData = level.neighboursData = districtsData;
  CreateMissingPeople(level);
  level.dificulty = Dificulty::NORMAL;
  level.callGenerator = std::make_shared<AllCallsOnce>(GetAllCallsIds(level.are991CallsEnable));
  return loadedData;
}

void FinishLoadingCityData(CityArea& selectedCityArea) {
  LevelData& level = Level();
  WithdrawWeatherWarnings();                  // the forecast that was just set up is no news
  level.mailBox.Withdraw("mail_emptyunits");  // of a duty that was left
  Playthrough::current->cityArea = selectedCityArea.shared_from_this();
  for (const auto& dispatcher : level.dispatchers) dispatcher->CheckIfShouldBeAssigned(selectedCityArea);
  CityAreaChanged(selectedCityArea);
}

std::vector<std::string> Districts() {
  std::vector<std::string> names;
  if (Playthrough::current && Playthrough::current->cityArea) names = Playthrough::current->cityArea->GetAreasNames();
  names.insert(names.begin(), LXManager::Get("text.descriptions.None"));
  return names;
}

void ShowAllIncidents() { ShowIncidentStats(std::nullopt, true); }

void ShowIncidentsPerDistrict(int64_t id, bool withoutSelectingDistrict) {
  ShowIncidentStats(id, withoutSelectingDistrict);
}

engine::Routine GetDistrictsData(int64_t osmId, std::weak_ptr<LevelData> level) {
  try {
    const WebServiceManager service;
    const WebServiceManager::Response response = co_await service.DistrictsFromLocationService(osmId);
    if (const auto played = level.lock()) played->neighboursData = DistrictsIn(response);
  } catch (const std::exception& failure) {
    engine::LogException(failure);
    engine::LogWarning(std::string("LevelDataHelper GetDistrictsData LocToDistricts service failed: ") +
                       failure.what());
  }
}

void RunQuery(engine::Routine query) {
  if (!QueryRunner::instance) {
    engine::SceneObject& object = engine::World::Current().Create("QueryRunner");
    engine::World::Current().KeepAcrossScenes(object);
    object.Add<QueryRunner>();
  }
  QueryRunner::instance->StopRoutines();
  QueryRunner::instance->StartRoutine(std::move(query));
}

bool GetDistrictsDataCorutineIsActive() { return QueryRunner::instance != nullptr; }

}  // namespace corvantis::LevelDataHelper
