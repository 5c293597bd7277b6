/*
 * Builds requests to the game's servers and tries one server after the other until an answer
 * passes. The constructor puts the servers in the order in which they are asked. Each service only
 * supplies a path with parameters, perhaps a path of a file, and perhaps a check of the body;
 * CustomRequest makes these into a list of HTTP requests. The worker then needs nothing but that
 * list and the check, and FetchServers returns the first good answer or the last bad one.
 */
#include "map/web/webservicemanager.h"

#include <algorithm>
#include <stdexcept>

#include "config/config.h"
#include "config/webserviceconfig.h"
#include "core/collections/random.h"
#include "core/serialization/serializer.h"
#include "core/text/lang.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/net/address.h"
#include "engine/text/format.h"
#include "engine/text/utf8.h"
#include "map/records/districtsdata.h"
#include "map/records/suggestionlist.h"
#include "services/version.h"

namespace corvantis {
namespace {

using engine::Format;
using Code = WebServiceManager::ResponseCode;
using Request = WebServiceManager::Request;
using Response = WebServiceManager::Response;

constexpr const char* VERSION_KEY = "zelva-version";
// 64 * 2^20, which is 67,108,864.
constexpr size_t LONGEST_ANSWER = 64 << 20;  // bytes

// Parses the body only to see whether it can be read, and drops the result; whoever awaits the
// answer parses it again. Throwing here makes the answer unusable while there may still be another
// server to ask.
template <class Record>
void ReadsAs(const std::string& body) {
  if (!Serializer::ParseJsonFast<Record>(body)) throw std::runtime_error("nothing in the answer");
}

const char* Truth(bool value) { return value ? "True" : "False"; }

std::string GameLang() { return engine::EscapeForAddress(Lang::GetGameLang()); }

std::string SearchOptions(bool smallCity) {
  return Format("lg={0}&sys={1}&small={2}", GameLang(), Lang::GetSysLang(), Truth(smallCity));
}

// Sorting makes the order of the languages irrelevant: "en" with "de" and "de" with "en" both give
// "deen", and so the same file.
std::string MergeLangs(const std::string& a, const std::string& b) { return std::min(a, b) + std::max(a, b); }

// The version goes along both in the query and as a header. "RandomPlaceId" gets it after a "?",
// while "Translate?lg=en" already has a query and gets it after "&". A timeout below 1 in the
// settings counts as 1.
engine::HttpRequest RequestFor(const std::string& address) {
  const std::string version = Version::GetBuildVersion();
  return {.address =
              address + (address.find('?') == address.npos ? "?" : "&") + engine::QueryText({{VERSION_KEY, version}}),
          .headers = {{VERSION_KEY, version}},
          .timeout = static_cast<float>(std::max(1, Config::instance().devConfig.webService->timeout)),
          .maxBytes = LONGEST_ANSWER};
}

// Only 404 and 500 have codes of their own; every other failure becomes ERROR.
Code CodeOf(const engine::HttpResponse& answer) {
  if (answer.IsOk()) return Code::PASS;
  return answer.status == 404 ? Code::FILE_NOT_FOUND : answer.status == 500 ? Code::INTERNAL_SERVER_ERROR : Code::ERROR;
}

Response TryGetFileAtUrl(const engine::HttpRequest& request, const WebServiceManager::Check& check,
                         const std::stop_token& stop) {
  engine::HttpResponse answer = engine::Fetch(request, stop);
  try {
    // An empty check has to be skipped, since calling an empty std::function throws and would turn
    // a good answer into a failure.
    if (answer.IsOk() && check) check(answer.body);
  } catch (const std::exception& failure) {
    // The exception ends here as a text in the answer, so a bad body does not keep the next server
    // from being asked.
    answer.error = std::string("unusable answer: ") + failure.what();
  }
  // Taken after the check, because a failed check changes the answer that CodeOf judges, and
  // before the answer is moved away.
  const Code code = CodeOf(answer);
  return {std::move(answer), code};
}

Response FetchServers(const std::vector<engine::HttpRequest>& requests, const WebServiceManager::Check& check,
                      const std::stop_token& stop) {
  Response response;
  // Remains only if the list is empty, as the first answer replaces the whole response. The code
  // is then still ERROR by default.
  response.request.error = "no server to ask";
  for (const engine::HttpRequest& request : requests) {
    response = TryGetFileAtUrl(request, check, stop);
    // A stop is looked for after each answer, so a cancelled request does not go on to the
    // remaining servers.
    if (response.IsOk() || stop.stop_requested()) break;
  }
  return response;
}

}  // namespace

// The order of the groups is the order of asking: both groups of file servers come before those
// that take parameters.
WebServiceManager::WebServiceManager() {
  const WebServiceConfig& config = *Config::instance().devConfig.webService;
  AddGroup(config.cdnAdresses, Usage::DIRECTORY);
  AddGroup(config.storageAddresses, Usage::DIRECTORY);
  AddGroup(config.generateAddresses, Usage::PARAMETERS);
}

// Shuffles a copy, which leaves the settings as they were. Only the order within the group is
// random, so the load is spread while the groups keep their rank.
void WebServiceManager::AddGroup(std::vector<std::string> urls, Usage usage) {
  Shuffle(urls);
  for (std::string& url : urls) hosts_.push_back({std::move(url), usage});
}

// The name is in lower case so that "Oswego" and "oswego" lead to one file. For a small city, with
// the languages "en" and "de", that is translate/small/deen/oswego.json.
Request WebServiceManager::TranslateByNameService(std::string_view cityName, bool smallCity) const {
  const std::string name = engine::EscapeForAddress(engine::ToLower(cityName));
  const std::string languages = MergeLangs(GameLang(), Lang::GetSysLang());
  return CustomRequest(Format("Translate?{0}&q={1}", SearchOptions(smallCity), name),
                       Format("translate/{0}/{1}/{2}.json", smallCity ? "small" : "big", languages, name),
                       ReadsAs<SuggestionList>);
}

// The empty path leaves out the file servers, as an answer for a position cannot be looked up by
// name. The services below that pass {} do the same.
Request WebServiceManager::TranslateByLocService(bool smallCity, float lat, float lon) const {
  return CustomRequest(Format("TranslateLoc?small={0}&lat={1}&lon={2}", Truth(smallCity), lat, lon), {},
                       ReadsAs<SuggestionList>);
}

Request WebServiceManager::TranslateByIpService(bool smallCity) const {
  return CustomRequest("TranslateLoc?" + SearchOptions(smallCity), {}, ReadsAs<SuggestionList>);
}

Request WebServiceManager::RandomSuggestion(bool smallCity) const {
  return CustomRequest("RandomPlace?" + SearchOptions(smallCity), {}, ReadsAs<SuggestionList>);
}

// Without a check, any body of a successful answer is accepted.
Request WebServiceManager::RandomPlace() const { return CustomRequest("RandomPlaceId", {}); }

Request WebServiceManager::RandomDistrictService() const { return CustomRequest("Random", {}, ReadsAs<DistrictsData>); }

Request WebServiceManager::DistrictsFromIpService() const {
  return CustomRequest("IpToDistricts", {}, ReadsAs<DistrictsData>);
}

// The answer depends on the id alone, so file servers can be asked for it too.
Request WebServiceManager::DistrictsFromLocationService(int64_t osmId) const {
  return CustomRequest(Format("LocToDistricts?osmId={0}", osmId), Format("city_districts/{0}.json", osmId),
                       ReadsAs<DistrictsData>);
}

Request WebServiceManager::CityOfDayService() const {
  // The day and month are converted to plain numbers for Format. The year is not sent.
  const auto today = engine::DateOf(engine::TheClock().Now());
  return CustomRequest(Format("CityOfDay?day={0}&mon={1}", unsigned{today.day()}, unsigned{today.month()}), {});
}

Request WebServiceManager::CustomRequest(const std::string& requestByParams, const std::string& requestByDir,
                                         Check check) const {
  std::vector<engine::HttpRequest> requests;
  for (const Host& host : hosts_) {
    const std::string& path = host.usage == Usage::DIRECTORY ? requestByDir : requestByParams;
    // A server without a path for its usage is skipped. If this leaves none, the request still
    // runs and ends with the error "no server to ask".
    if (!path.empty()) requests.push_back(RequestFor(WebAddress(host.url, path)));
  }
  // Captures the list and the check by value and not this, so the request may outlive the manager.
  auto fetch = [requests = std::move(requests), check = std::move(check)](std::stop_token stop) {
    return FetchServers(requests, check, stop);
  };
  return Request(std::move(fetch), engine::JobKind::WAITING);
}

}  // namespace corvantis
