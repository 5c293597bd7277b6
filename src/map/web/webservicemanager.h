// Asks the game's servers, one after the other until one answers well:
//   const auto response = co_await service.TranslateByNameService("Oswego", false);
//   if (response.IsOk()) Show(Serializer::ParseJsonFast<SuggestionList>(response.request.body));
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/net/http.h"

namespace corvantis {

class WebServiceManager {
 public:
  enum class ResponseCode { ERROR, FILE_NOT_FOUND, INTERNAL_SERVER_ERROR, PASS };
  // Of the last server that was asked. Where there was none to ask, the request has no address.
  struct Response {
    engine::HttpResponse request;
    ResponseCode code = ResponseCode::ERROR;

    bool IsOk() const { return code == ResponseCode::PASS; }
  };
  // To be awaited by a routine. It needs the client no longer, and ends with the routine.
  using Request = engine::OnWorker<std::function<Response(std::stop_token)>>;
  // Runs on a worker and throws for a body that is of no use.
  using Check = std::function<void(const std::string& body)>;

  // Takes the servers from the settings, each group in an order of its own.
  WebServiceManager();
  bool HasServers() const { return !hosts_.empty(); }

  // These answer with a SuggestionList.
  Request TranslateByNameService(std::string_view cityName, bool smallCity) const;
  Request TranslateByLocService(bool smallCity, float lat, float lon) const;
  Request TranslateByIpService(bool smallCity) const;
  Request RandomSuggestion(bool smallCity) const;
  Request RandomPlace() const;  // but this with the id of a city
  // These with DistrictsData.
  Request RandomDistrictService() const;
  Request DistrictsFromIpService() const;
  Request DistrictsFromLocationService(int64_t osmId) const;

  Request CityOfDayService() const;
  // One path for servers that take parameters, one for those that only serve files; the latter may be empty.
  Request CustomRequest(const std::string& requestByParams, const std::string& requestByDir, Check check = {}) const;

 private:
  enum class Usage { PARAMETERS, DIRECTORY };
  struct Host {
    std::string url;
    Usage usage;
  };
  void AddGroup(std::vector<std::string> urls, Usage usage);

  std::vector<Host> hosts_;
};

}  // namespace corvantis
