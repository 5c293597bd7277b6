#include "ui/menus/play/playmenupanelcampaign.h"

#include "city/search/foundcity.h"
#include "engine/base/guarded.h"
#include "engine/jobs/onworker.h"
#include "map/records/builtincities.h"
#include "map/records/districtsdata.h"
#include "ui/menus/play/playmenu.h"
#include "ui/menus/search/citysuggestiontag.h"
#include "ui/menus/setup/chosencity.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

// One whose file is damaged is left out.
std::vector<ChosenCity> ReadCampaignCities(std::stop_token) {
  std::vector<ChosenCity> cities;
  for (const char* id : BuiltinCities::CAMPAIGN)
    engine::Guarded([&] { cities.push_back({.districts = BuiltinCities::ReadDistricts(id), .cityFileName = id}); });
  return cities;
}

}  // namespace

void PlayMenuPanelCampaign::Describe(engine::Members<PlayMenuPanelCampaign>& m) {
  m.Base<PlayMenuPanel>()("cityRow", &PlayMenuPanelCampaign::cityRow_);
}
REGISTER_TYPE(PlayMenuPanelCampaign);

engine::Routine PlayMenuPanelCampaign::ListCities() {
  const auto cities = co_await engine::OnWorker(&ReadCampaignCities, engine::JobKind::WAITING);
  Repeat(*cityRow_, cities, [](engine::SceneObject& row, const ChosenCity& city) {
    row.Get<CitySuggestionTag>()->Init(FoundCity::Of(city.districts),
                                       [city] { PlayMenu::instance->ShowDistricts(city); });
  });
}

}  // namespace corvantis
