#include "flow/states/loadrandomdistrictstate.h"

#include "city/choice/districtchoice.h"
#include "core/collections/random.h"
#include "core/serialization/serializer.h"
#include "core/text/lxmanager.h"
#include "engine/scene/world.h"
#include "flow/gameflow.h"
#include "flow/start/startonnewcityarea.h"
#include "map/records/builtincities.h"
#include "map/records/districtsdata.h"
#include "map/web/webservicemanager.h"
#include "services/analytics/analytics.h"

namespace corvantis {
namespace {

// Its first district is one that a game could begin on.
std::shared_ptr<DistrictsData> RandomInstalled() {
  const std::vector<std::string> ids = BuiltinCities::List();
  const auto city = BuiltinCities::ReadDistricts(RandomElement(ids));
  const DistrictChoice choice(city, {});
  std::vector<size_t> open;
  for (size_t district = 0; district < choice.Count(); ++district)
    if (choice.StateOf(district) == DistrictTagState::Enabled) open.push_back(district);
  std::swap(city->areas.front(), city->areas[RandomElement(open)]);
  return city;
}

}  // namespace

void LoadRandomDistrictState::OnStateEnter() { engine::World::Current().routines.Start(this, Load()); }

engine::Routine LoadRandomDistrictState::Load() try {
  const WebServiceManager service;
  const Analytics::Stopwatch stopwatch;
  const WebServiceManager::Response response = co_await service.RandomDistrictService();
  stopwatch.Log("ClientRequests", "Random");
  const auto city =
      response.IsOk() ? Serializer::ParseJsonFast<DistrictsData>(response.request.body) : RandomInstalled();
  if (city->status != ResponseStatus::OK) throw std::runtime_error("no district");
  city->Check();
  StartGame(std::make_shared<StartOnNewCityArea>(city->WithAreas({city->areas.front()}), city, CareerStage::JUNIOR));
} catch (const std::exception& failure) {
  engine::LogWarning(std::string("Random service failed: ") + failure.what());
  ReturnToMenu(LXManager::Get("text.descriptions.cityUnreadable"));
}

}  // namespace corvantis
