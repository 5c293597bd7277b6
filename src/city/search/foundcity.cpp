/*
 * Builds a search entry from a city's districts and picks the name to show for it. Entries with
 * districts take their name from those, the others from the tags of the suggestion.
 */
#include "city/search/foundcity.h"

#include <algorithm>

#include "core/collections/saturate.h"
#include "core/text/lang.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"

namespace corvantis {

FoundCity FoundCity::Of(std::shared_ptr<DistrictsData> districts) {
  // Throws if there are no areas; the first one speaks for the whole city.
  const DistrictBounds& first = *districts->areas.at(0);
  const int64_t askedFor = districts->initialId.value_or(0);  // some writers put 0 for none
  // With an initialId of 0 or none and a first district 42, the id is 42.
  CitySuggestion suggestion{.osmId = askedFor != 0 ? askedFor : first.id,
                            .name = districts->name,
                            .country = first.country,
                            .iso = first.isoCode,
                            .region = first.region,
                            .lat = districts->lat,
                            .lon = districts->lon};
  int population = 0;
  for (const auto& area : districts->areas)
    if (area->population) AddSaturated(population, *area->population);
  // A sum of 0 means that no district told its population, so the field stays empty.
  if (population > 0) suggestion.population = population;
  return {std::move(suggestion), std::move(districts)};
}

std::string FoundCity::GetCityName() const {
  if (districts) return districts->LocalizedName();
  for (const std::string& language : {Lang::GetSysLang(), Lang::GetGameLang()}) {
    const auto tag = std::ranges::find(suggestion.nameTags, language, &NameTag::lang);
    if (tag == suggestion.nameTags.end()) continue;
    // The first language with a tag settles it: if that tag is empty or equals the plain name, the
    // game's language isn't tried.
    return tag->name.empty() || tag->name == suggestion.name ? suggestion.name
                                                             : tag->name + " (" + suggestion.name + ")";
  }
  return suggestion.name;
}

}  // namespace corvantis
