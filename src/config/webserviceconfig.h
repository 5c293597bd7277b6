#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/members.h"

namespace corvantis {

struct WebServiceConfig {
  static constexpr const char* typeName = "WebServiceConfig";
  static void Describe(engine::Members<WebServiceConfig>& members);

  int timeout = 60;  // seconds
  int maxDataConcurrentRequests = 3;
  int maxGraphicConcurrentRequests = 25;
  std::string dataTileFilters;  // added to requests for map data
  // Three groups of servers, asked one after the other; there are none until somebody runs them.
  std::vector<std::string> cdnAdresses;        // HOST/corvantis/v1.0
  std::vector<std::string> storageAddresses;   // HOST/tiles/v1.0
  std::vector<std::string> generateAddresses;  // HOST/corvantis-webserver
  bool skipCache = false;
  bool skipBuiltin = false;
  std::string viewStarsOnEndCallwwwRequestAdres;  // HOST/corvantis-webserver/RateCall
  // Hosts of the other services. One that has none sends nothing.
  std::string analyticsServer, bugReportServer, voteServer;
  std::string launcherServer, storeServer, storePictureServer;
};

// The address of something on a server named above: with https, unless the server names its own scheme.
std::string WebAddress(std::string_view server, std::string_view path = {});

}  // namespace corvantis
