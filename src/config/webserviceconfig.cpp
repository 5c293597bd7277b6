#include "config/webserviceconfig.h"

#include "engine/base/type.h"

namespace corvantis {

std::string WebAddress(std::string_view server, std::string_view path) {
  std::string address(server.find("://") == server.npos ? "https://" : "");
  address += server;
  if (!path.empty()) address.append("/").append(path);
  return address;
}

void WebServiceConfig::Describe(engine::Members<WebServiceConfig>& m) {
  using C = WebServiceConfig;
  m("timeout", &C::timeout)("maxDataConcurrentRequests", &C::maxDataConcurrentRequests);
  m("maxGraphicConcurrentRequests", &C::maxGraphicConcurrentRequests)("dataTileFilters", &C::dataTileFilters);
  m("cdnAdresses", &C::cdnAdresses)("storageAddresses", &C::storageAddresses);
  m("generateAddresses", &C::generateAddresses)("skipCache", &C::skipCache)("skipBuiltin", &C::skipBuiltin);
  m("viewStarsOnEndCallwwwRequestAdres", &C::viewStarsOnEndCallwwwRequestAdres);
  m("analyticsServer", &C::analyticsServer)("bugReportServer", &C::bugReportServer)("voteServer", &C::voteServer);
  m("launcherServer", &C::launcherServer)("storeServer", &C::storeServer);
  m("storePictureServer", &C::storePictureServer);
}

}  // namespace corvantis
