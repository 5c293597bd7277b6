#include "ui/menus/startscreen.h"

#include "city/records/builtincities.h"
#include "city/records/districtsdata.h"
#include "core/audio/buttonassignment.h"
#include "core/text/lxmanager.h"
#include "engine/base/guarded.h"
#include "engine/jobs/onworker.h"
#include "engine/scene/world.h"
#include "engine/ui/button.h"
#include "engine/ui/line.h"
#include "engine/ui/screen.h"
#include "engine/ui/text.h"
#include "flow/gameflow.h"

namespace corvantis {
namespace {

// A city whose file is damaged is left out.
std::vector<std::pair<std::string, std::shared_ptr<DistrictsData>>> ReadCities(std::stop_token) {
  std::vector<std::pair<std::string, std::shared_ptr<DistrictsData>>> cities;
  for (const std::string& id : BuiltinCities::List())
    engine::Guarded([&] { cities.emplace_back(id, BuiltinCities::ReadDistricts(id)); });
  return cities;
}

}  // namespace

void StartScreen::Describe(engine::Members<StartScreen>& m) {
  m.Base<Component>()("menu", &StartScreen::menu_)("city", &StartScreen::city_);
}
REGISTER_TYPE(StartScreen);

void StartScreen::Started() {
  RectChanged();
  StartRoutine(ListCities());
}

engine::Routine StartScreen::ListCities() {
  const auto cities = co_await engine::OnWorker(&ReadCities, engine::JobKind::WAITING);
  for (const auto& [id, city] : cities) {
    engine::SceneObject& row = engine::World::Current().Copy(*city_, city_->Parent());
    row.name = id;
    row.Find("name")->Get<engine::Text>()->SetText(city->LocalizedName());
    row.Find("details")->Get<engine::Text>()->SetText(
        LXManager::GetFormat("text.descriptions.districtCount", city->areas.size()));
    ButtonAssignment::Assign(*row.Get<engine::Button>(), [id = id] { StartInBuiltinCity(id); });
    row.SetActive(true);
  }
}

// On an upright screen the menu stands where the thumb is.
void StartScreen::RectChanged() {
  menu_->SetAlignment(engine::HorizontalAlignment::LEFT, engine::Screen::Current().IsPortrait()
                                                             ? engine::VerticalAlignment::BOTTOM
                                                             : engine::VerticalAlignment::MIDDLE);
}

}  // namespace corvantis
