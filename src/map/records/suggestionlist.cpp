/*
 * Pairs the fields of a city search's answers with their names, for engine::Members. The records
 * nest: a SuggestionList holds CitySuggestion entries, and these hold NameTag entries. A new field
 * has to be listed here too, or engine::Members won't hear of it.
 */
#include "map/records/suggestionlist.h"

namespace corvantis {

void NameTag::Describe(engine::Members<NameTag>& m) { m("lang", &NameTag::lang)("name", &NameTag::name); }

void CitySuggestion::Describe(engine::Members<CitySuggestion>& m) {
  using C = CitySuggestion;
  m("id", &C::id)("osmId", &C::osmId)("name", &C::name)("country", &C::country)("iso", &C::iso)("region", &C::region);
  m("lat", &C::lat)("lon", &C::lon)("population", &C::population)("sysName", &C::sysName)("langName", &C::langName);
  m("englishName", &C::englishName)("intName", &C::intName)("langScore", &C::langScore)("nameTags", &C::nameTags);
}

void SuggestionList::Describe(engine::Members<SuggestionList>& m) {
  m("resolvedIp", &SuggestionList::resolvedIp)("cities", &SuggestionList::cities);
  m("status", &SuggestionList::status)("error", &SuggestionList::error);
}

// There is no status here as in SuggestionList, so error is the one field for a failure.
void CitySnippet::Describe(engine::Members<CitySnippet>& m) {
  m("result", &CitySnippet::result)("count", &CitySnippet::count)("error", &CitySnippet::error);
}

}  // namespace corvantis
