/*
 * Loads the installed cities once and then answers searches from memory. Each answer is a list of
 * copies, empty where nothing fits; ById alone hands out a pointer into the list.
 */
#include "city/search/installedcities.h"

#include <algorithm>

#include "core/collections/random.h"
#include "core/text/localformat.h"
#include "engine/base/guarded.h"
#include "engine/base/math.h"
#include "engine/text/utf8.h"
#include "map/records/builtincities.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"

namespace corvantis {
namespace {

// Added until the id is free: a third city with id 62422 finds that and 1,000,000,062,422 taken
// and gets 2,000,000,062,422.
constexpr int64_t TWIN_ID_STEP = 1'000'000'000'000;  // above all ids of the map

// Needs the districts, which Read gives to each city through FoundCity::Of.
std::string SearchTextOf(const FoundCity& city) {
  const CitySuggestion& place = city.suggestion;
  std::string text = place.name + "\n" + city.GetCityName() + "\n" + place.region + "\n" + place.country + "\n" +
                     CountryText(place.iso, "") + "\n" + city.districts->otherNames;
  for (const auto& area : city.districts->areas) text += "\n" + area->Name();
  return engine::ToTypedLetters(text);
}

}  // namespace

InstalledCities InstalledCities::Read() {
  InstalledCities installed;
  for (const std::string& id : BuiltinCities::List())
    engine::Guarded([&] {
      // If this throws, only this city is lost: it joins the list as the last step, so no
      // half-built entry stays behind.
      FoundCity city = FoundCity::Of(BuiltinCities::ReadDistricts(id));
      city.isInstalled = true;
      // The player may add a town once more, from a newer map or under another name.
      while (installed.ById(city.suggestion.osmId)) city.suggestion.osmId += TWIN_ID_STEP;
      installed.cities_.push_back(std::move(city));
    });
  return installed;
}

std::vector<FoundCity> InstalledCities::ByName(std::string_view text) const {
  const std::string wanted = engine::ToTypedLetters(text);
  std::vector<FoundCity> found = cities_;
  // Both sides went through ToTypedLetters, so they compare alike. A search text with nothing left
  // in it matches every city.
  std::erase_if(found, [&](const FoundCity& city) { return SearchTextOf(city).find(wanted) == std::string::npos; });
  return found;
}

std::vector<FoundCity> InstalledCities::ByPosition(float lat, float lon) const {
  // The minimum of an empty range is undefined, hence the early return. Otherwise there is always
  // one answer, however far away.
  if (cities_.empty()) return {};
  return {std::ranges::min(cities_, {}, [&](const FoundCity& city) { return DistanceOf(city, lat, lon); })};
}

std::vector<FoundCity> InstalledCities::AtRandom() const {
  if (cities_.empty()) return {};
  return {RandomElement(cities_)};
}

// The pointer is good only while this object lives and its list stays unchanged.
const FoundCity* InstalledCities::ById(int64_t osmId) const {
  const auto city = std::ranges::find(cities_, osmId, [](const FoundCity& city) { return city.suggestion.osmId; });
  return city == cities_.end() ? nullptr : &*city;
}

// Leaves out the root, which wouldn't change the order: 3 degrees off in latitude and 4 in
// longitude give 25.
float DistanceOf(const FoundCity& city, float lat, float lon) {
  return engine::Vector2{city.suggestion.lat - lat, city.suggestion.lon - lon}.SquaredLength();
}

}  // namespace corvantis
