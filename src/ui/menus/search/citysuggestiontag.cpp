#include "ui/menus/search/citysuggestiontag.h"

#include "city/records/districtsdata.h"
#include "core/audio/buttonassignment.h"
#include "core/geo/mercator.h"
#include "core/text/lxmanager.h"
#include "engine/ui/controls/button.h"
#include "services/citysearch/foundcity.h"
#include "ui/menus/countryflag.h"
#include "ui/room/globe/globepointer.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

std::string SizeOf(const FoundCity& city) {
  if (city.districts) return LXManager::GetFormat("text.descriptions.districtCount", city.districts->areas.size());
  const auto& population = city.suggestion.population;
  return population ? LXManager::GetFormat("text.descriptions.districtPopulation", *population) : "";
}

}  // namespace

void CitySuggestionTag::Describe(engine::Members<CitySuggestionTag>& m) { m.Base<Component>(); }
REGISTER_TYPE(CitySuggestionTag);

void CitySuggestionTag::Init(const FoundCity& city, std::function<void()> choose, std::function<void()> remove) {
  const CitySuggestion& place = city.suggestion;
  engine::SceneObject& row = Object();
  row.name = place.name;
  Part<CountryFlag>(row, "country").Show(place.iso);
  SetText(row, "cityNameTxt", city.GetCityName());
  SetText(row, "cityRegionTxt", RegionText(place.country, place.region, city.GetCityName()));
  SetText(row, "citySizeTxt", SizeOf(city));
  SetText(row, "cityPosTxt", MercatorProjection::LatLonToString(place.lat, place.lon));
  row.Get<GlobePointer>()->place = {place.lat, place.lon};
  Part(row, "deleteBtn").SetActive(remove != nullptr);
  ButtonAssignment::Assign(*row.Get<engine::Button>(), std::move(choose));
  if (remove) ButtonAssignment::Assign(Part<engine::Button>(row, "deleteBtn"), std::move(remove));
}

std::string RegionText(const std::string& country, const std::string& region, const std::string& city) {
  const bool hasBoth = !region.empty() && region != country;
  if (hasBoth && LXManager::CurrentLocSet() == "en-US") return country + ", " + region;
  const std::string& name = hasBoth ? region : country;
  return name == city ? "" : name;
}

}  // namespace corvantis
