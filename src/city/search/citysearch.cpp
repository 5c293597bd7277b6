/*
 * Runs each search as a routine that asks a server, turns the answer into a state and a list of
 * cities, and tells listeners through Changed. Name, position and random searches read the
 * installed cities first, since ShowAnswer falls back on them. Choose takes the districts from the
 * installed city, the disk cache or a download, in that order, and hands them on through
 * DistrictsFound. Routines share `state`, `cities` and `installed_` without locks, so two must not
 * overlap.
 */
#include "city/search/citysearch.h"

#include <algorithm>
#include <charconv>

#include "city/search/suggestioncache.h"
#include "config/careerconfig.h"
#include "config/config.h"
#include "config/gameconfig.h"
#include "config/playerconfig.h"
#include "config/webserviceconfig.h"
#include "core/serialization/serializer.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "map/records/districtbounds.h"
#include "map/records/districtscache.h"
#include "map/records/districtsdata.h"
#include "services/analytics/analytics.h"

namespace corvantis {
namespace {

using engine::Routine;

// No latitude or longitude comes near this, so a stored value this high counts as an unknown
// position.
constexpr float NO_POSITION = 1000;

// The work is moved into the job, so what it captured by value lives as long as the job does. It
// doesn't see the stop token and runs to its end once begun.
template <class Work>
auto OnDisk(Work work) {
  return engine::OnWorker([work = std::move(work)](std::stop_token) { return work(); }, engine::JobKind::WAITING);
}

auto ReadDistrictsCache(int64_t osmId) {
  return OnDisk([osmId] { return LoadDistrictsDataFromCache(osmId); });
}

auto DeleteSuggestion(int64_t osmId) {
  return OnDisk([osmId] { SuggestionCache::Delete(osmId); });
}

const char* SizesLabel(bool smallCity) { return smallCity ? "withSmallCities" : "withoutSmallCities"; }

// Nobody waits for this write. The city is moved into the job, as the caller's may be gone by
// then.
void Remember(CitySuggestion city) {
  engine::Jobs::Current().Post([city = std::move(city)] { SuggestionCache::Save(city); });
}

// The text is made here, before the job is posted, so the job never touches districts that the
// game may be changing by then.
void KeepDistricts(int64_t osmId, const DistrictsData& districts) {
  engine::Jobs::Current().Post([file = DistrictsCacheFile(osmId), text = Serializer::ObjectToJsonFast(districts)] {
    engine::WriteFile(file, text);
  });
}

// Those that fit the player's languages best, the nearest first.
std::vector<FoundCity> BestOf(const std::vector<CitySuggestion>& suggestions) {
  // The lowest score is the best: of 0, 2 and 0 the first and third stay. The list must not be
  // empty, which ShowAnswer sees to.
  const int best = std::ranges::min(suggestions, {}, &CitySuggestion::langScore).langScore;
  std::vector<FoundCity> found;
  for (const CitySuggestion& suggestion : suggestions)
    if (suggestion.langScore == best) found.push_back({suggestion});
  const PlayerConfig& player = Config::instance().playerConfig;
  // Without a known position the cities stay in the order of the answer, as do equally near ones.
  if (player.lat < NO_POSITION && player.lon < NO_POSITION)
    std::ranges::stable_sort(found, {},
                             [&](const FoundCity& city) { return DistanceOf(city, player.lat, player.lon); });
  return found;
}

// The saved position is what BestOf sorts by in later searches.
void RememberAsHome(const CitySuggestion& city) {
  PlayerConfig& player = Config::instance().playerConfig;
  player.lat = city.lat;
  player.lon = city.lon;
  Config::instance().SavePlayerConfig();
}

// Takes a number that may be wrapped in quotes, escaped or not: "62422" in quotes gives 62422. An
// empty text, an overflow or other characters such as in 12a give nothing.
std::optional<int64_t> IdIn(std::string text) {
  std::erase_if(text, [](char c) { return c == '\\' || c == '"'; });
  int64_t id = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), id);
  return error == std::errc() && end == text.data() + text.size() ? std::optional(id) : std::nullopt;
}

// The order counts. An answer without areas is TO_SMALL even if its status isn't OK, because the
// roads are checked before the status. One district with more roads than the limit is enough: at a
// limit of 50, 50 roads fail and 51 pass. What is thrown here becomes ERROR in Download.
CitySearch::State VerdictOn(const DistrictsData& districts) {
  const int least = Config::instance().devConfig.game->careerPointsConfig->startingDistrictsMinRoads;
  if (districts.status == ResponseStatus::NOT_FOUND) return CitySearch::State::NOT_FOUND;
  if (std::ranges::none_of(districts.areas, [&](const auto& area) { return area && area->roads > least; }))
    return CitySearch::State::TO_SMALL;
  if (districts.status != ResponseStatus::OK)
    throw std::runtime_error(
        engine::Format("District data status was not OK (status = {0})", engine::NameOf(districts.status)));
  districts.Check();
  return CitySearch::State::SUGGESTIONS;
}

}  // namespace

Routine CitySearch::ReadInstalled() {
  // Read once and then kept, so pointers from ById stay good while later routines run.
  if (!installed_) installed_ = co_await OnDisk(&InstalledCities::Read);
}

Routine CitySearch::LoadSuggestions() {
  // As long as randomizedPlace is set, neither the disk nor the list of remembered cities is
  // looked at.
  if (randomizedPlace) co_return Show({*randomizedPlace});
  co_await ReadInstalled();
  const std::vector<CitySuggestion> remembered = co_await OnDisk(&SuggestionCache::Read);
  cities.clear();
  for (const CitySuggestion& suggestion : remembered) {
    const FoundCity* installed = installed_->ById(suggestion.osmId);
    // The installed entry wins over the remembered one, as it brings its districts along. It isn't
    // marked fromCache.
    cities.push_back(installed ? *installed : FoundCity{.suggestion = suggestion, .fromCache = true});
  }
  // Adds only those whose id wasn't remembered, or they would be listed twice.
  for (const FoundCity& city : installed_->All())
    if (!std::ranges::count(remembered, city.suggestion.osmId, &CitySuggestion::osmId)) cities.push_back(city);
  SetState(State::SUGGESTIONS);
}

// The name is taken by value, as it is still needed after the waits, when a caller's string could
// be gone.
Routine CitySearch::SearchByName(std::string name) {
  SetState(State::SEARCHING);
  co_await ReadInstalled();
  const Analytics::Stopwatch stopwatch;
  const Response response = co_await service_.TranslateByNameService(name, smallCity);
  stopwatch.Log("ClientRequests", "translateName", SizesLabel(smallCity));
  ShowAnswer(response, installed_->ByName(name));
}

Routine CitySearch::SearchByLatLon(float lat, float lon) {
  SetState(State::SEARCHING);
  co_await ReadInstalled();
  const Analytics::Stopwatch stopwatch;
  const Response response = co_await service_.TranslateByLocService(smallCity, lat, lon);
  stopwatch.Log("ClientRequests", "translateLatLon", SizesLabel(smallCity));
  ShowAnswer(response, installed_->ByPosition(lat, lon));
}

Routine CitySearch::SearchByIp() {
  SetState(State::SEARCHING);
  const Analytics::Stopwatch stopwatch;
  const Response response = co_await service_.TranslateByIpService(smallCity);
  stopwatch.Log("ClientRequests", "translateIp", SizesLabel(smallCity));
  if (!response.IsOk()) co_return SetState(State::NO_LOCATION);
  ShowAnswer(response, {});
  // An answer that was received may still hold no city, so the state decides whether there is a
  // home to remember.
  if (state == State::SUGGESTIONS && !cities.empty()) RememberAsHome(cities.front().suggestion);
}

Routine CitySearch::SearchRandomPlace() {
  SetState(State::SEARCHING);
  co_await ReadInstalled();
  const Response place = co_await service_.RandomPlace();
  // If the server names a place, its districts are loaded at once. If that download fails, its
  // state stands and no suggestion is asked for.
  if (const auto osmId = place.IsOk() ? IdIn(place.request.body) : std::nullopt) {
    std::shared_ptr<DistrictsData> districts;
    co_await Download(service_.DistrictsFromLocationService(*osmId), "RandomPlace", districts);
    if (districts) ShowRandom(FoundCity::Of(districts));
    co_return;
  }
  const Analytics::Stopwatch stopwatch;
  const Response response = co_await service_.RandomSuggestion(smallCity);
  stopwatch.Log("ClientRequests", "randomSuggestion", SizesLabel(smallCity));
  ShowAnswer(response, installed_->AtRandom());
  if (state == State::SUGGESTIONS && cities.front().isInstalled) ShowRandom(cities.front());
}

// Of which only the country is told.
void CitySearch::ShowRandom(FoundCity city) {
  city.suggestion.region.clear();
  city.suggestion.population.reset();
  // Stored after the fields are cleared, so LoadSuggestions later shows the place just as bare.
  Show({*(randomizedPlace = std::move(city))});
}

Routine CitySearch::Choose(FoundCity city) {
  co_await ReadInstalled();
  const int64_t osmId = city.suggestion.osmId;
  // An entry from a server's answer has no districts, even if the same city is installed.
  if (const FoundCity* installed = installed_->ById(osmId)) city = *installed;
  if (city.isInstalled) Remember(city.suggestion);
  // No id goes along, which tells listeners that a save has to hold these districts itself.
  if (city.districts) co_return DistrictsFound(city.districts, std::nullopt);

  std::shared_ptr<DistrictsData> districts;
  if (!Config::instance().devConfig.webService->skipCache) districts = co_await ReadDistrictsCache(osmId);
  const bool wasCached = districts != nullptr;
  if (!wasCached) co_await Download(osmId, districts);
  // Download has already set the state that says why.
  if (!districts) co_return;
  // Both names are set before KeepDistricts writes the file, so the cached copy holds them too.
  districts->name = city.GetCityName();
  if (districts->fake) districts->areas.front()->SetName(city.suggestion.name);
  if (!wasCached) KeepDistricts(osmId, *districts);
  Remember(city.suggestion);
  DistrictsFound(districts, osmId);
}

Routine CitySearch::Forget(int64_t osmId) {
  // Has to end before the list is read again, or the city could turn up once more.
  co_await DeleteSuggestion(osmId);
  co_await LoadSuggestions();
}

Routine CitySearch::GetDistrictsDataByIp() {
  std::shared_ptr<DistrictsData> districts;
  co_await Download(service_.DistrictsFromIpService(), "IpToDistricts", districts);
  if (districts) DistrictsFound(districts, std::nullopt);
}

Routine CitySearch::Download(int64_t osmId, std::shared_ptr<DistrictsData>& districts) {
  return Download(service_.DistrictsFromLocationService(osmId), "LocToDistricts", districts);
}

// Leaves none where they are of no use, and the state says why.
Routine CitySearch::Download(WebServiceManager::Request query, const char* label,
                             std::shared_ptr<DistrictsData>& districts) try {
  // `districts` is a reference into the caller's routine, which must wait for this one. It is set
  // only on SUGGESTIONS, so callers can test it for null instead of reading the state.
  SetState(State::DOWNLOADING);
  const Analytics::Stopwatch stopwatch;
  const Response response = co_await std::move(query);
  stopwatch.Log("ClientRequests", label);
  if (!response.IsOk()) throw std::runtime_error(response.request.error);
  const auto answer = Serializer::ParseJsonFast<DistrictsData>(response.request.body);
  SetState(VerdictOn(*answer));
  if (state == State::SUGGESTIONS) districts = answer;
} catch (const std::exception& failure) {
  // Failed requests and the exceptions of VerdictOn end here, so callers see a state and no
  // exception from them.
  engine::LogWarning(engine::Format("{0} service failed: {1}", label, failure.what()));
  SetState(State::ERROR);
}

void CitySearch::ShowAnswer(const Response& response, std::vector<FoundCity> standIn) {
  const auto answer = response.IsOk() ? Serializer::ParseJsonFast<SuggestionList>(response.request.body) : nullptr;
  if (answer && answer->status == ResponseStatus::OK && !answer->cities.empty()) return Show(BestOf(answer->cities));
  const bool hasFailed = HasServers() && (!answer || answer->status != ResponseStatus::NOT_FOUND);
  if (hasFailed) engine::LogWarning("Translate service failed");
  if (standIn.empty())
    SetState(hasFailed ? State::ERROR : State::NOT_FOUND);
  else
    Show(std::move(standIn));
}

void CitySearch::Show(std::vector<FoundCity> found) {
  cities = std::move(found);
  SetState(State::SUGGESTIONS);
}

// Changed fires even if the state is the same as before. Show fills `cities` first, so listeners
// find the list that belongs to the state.
void CitySearch::SetState(State newState) {
  state = newState;
  Changed();
}

}  // namespace corvantis
