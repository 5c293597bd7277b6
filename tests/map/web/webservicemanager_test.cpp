/*
 * Sends requests to a local server and checks which addresses are asked, in what order, and which
 * answers are accepted. Hosts come in three groups, asked in the order CDN, storage, generating
 * servers, until one gives an answer that can be read. A test fills the groups it needs, runs the
 * request through Await and then reads the targets the server has recorded.
 */
#include "map/web/webservicemanager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "config/playerconfig.h"
#include "config/webserviceconfig.h"
#include "core/text/lang.h"
#include "support/headlessgame.h"
#include "support/httpserver.h"

namespace corvantis {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Code = WebServiceManager::ResponseCode;
using Fault = HttpServer::Fault;

const std::string VERSION = "zelva-version=v0.0-7184";
const std::string CITIES = R"({"cities": [{"osmId": 7, "name": "Oswego"}]})";

class WebService : public testing::Test {
 protected:
  WebServiceManager::Response Await(WebServiceManager::Request request) {
    WebServiceManager::Response response;
    // The lambda has a name because its coroutine reads the captures from the closure, which must
    // live until Run is over.
    const auto ask = [&]() -> engine::Routine { response = co_await std::move(request); };
    game.Run(ask());
    return response;
  }
  std::vector<std::string> Asked() const {
    std::vector<std::string> targets;
    for (const auto& request : server.Requests()) targets.push_back(request.target);
    return targets;
  }

  HeadlessGame game;
  WebServiceConfig& config = *Config::instance().devConfig.webService;
  // Answering 404 by default makes a request go on through its groups, so that a test sees them
  // all.
  HttpServer::Handler answer = [](const auto&) { return HttpServer::Reply{.status = 404}; };
  // The handler looks up answer at each request, so a test can replace it while the server is
  // running.
  HttpServer server{[this](const auto& request) { return answer(request); }};
};

TEST_F(WebService, AsksGroupAfterGroupAndEscapesNames) {
  config.cdnAdresses = {server.Address("/cdn")};
  config.storageAddresses = {server.Address("/store")};
  config.generateAddresses = {server.Address("/make")};
  Config::instance().playerConfig.preferredLanguage = "zu-ZA";
  const auto response = Await(WebServiceManager().TranslateByNameService("../Ö b&c?#", true));

  // The name is put in lower case before it is escaped: Ö becomes ö, the bytes C3 B6. Escaping the
  // slash keeps the name from adding a folder to the path.
  const std::string name = "..%2F%C3%B6%20b%26c%3F%23", system = Lang::GetSysLang();
  const std::string file = "/translate/small/" + system + "zu/" + name + ".json?" + VERSION;
  EXPECT_THAT(Asked(), ElementsAre("/cdn" + file, "/store" + file,
                                   "/make/Translate?lg=zu&sys=" + system + "&small=True&q=" + name + "&" + VERSION));
  EXPECT_THAT(server.Requests()[0].headers, HasSubstr("zelva-version: v0.0-7184"));
  EXPECT_EQ(response.code, Code::FILE_NOT_FOUND);
}

TEST_F(WebService, KnowsThePathsOfItsServices) {
  config.cdnAdresses = {server.Address("/cdn")};
  config.generateAddresses = {server.Address("")};
  const WebServiceManager service;
  Await(service.TranslateByLocService(false, 53.5f, -13.25f));
  Await(service.CityOfDayService());
  Await(service.RandomDistrictService());
  Await(service.DistrictsFromIpService());
  // This id does not fit in 32 bits. It is also the one service here that has a file on the CDN,
  // so it is asked for twice, the 404 sending it on to the generating server.
  Await(service.DistrictsFromLocationService(9'000'000'000));
  EXPECT_THAT(Asked(), ElementsAre("/TranslateLoc?small=False&lat=53.5&lon=-13.25&" + VERSION,
                                   "/CityOfDay?day=9&mon=5&" + VERSION, "/Random?" + VERSION,
                                   "/IpToDistricts?" + VERSION, "/cdn/city_districts/9000000000.json?" + VERSION,
                                   "/LocToDistricts?osmId=9000000000&" + VERSION));
}

TEST_F(WebService, TakesOnlyAWholeAnswerThatCanBeRead) {
  const std::vector<std::pair<HttpServer::Reply, Code>> cases{
      {{.status = 404, .body = CITIES}, Code::FILE_NOT_FOUND},
      {{.status = 500, .body = CITIES}, Code::INTERNAL_SERVER_ERROR},
      {{.status = 503, .body = CITIES}, Code::ERROR},
      {{.body = "<html>Sign in to the hotel's network</html>"}, Code::ERROR},
      {{.body = ""}, Code::ERROR},
      {{.body = CITIES + std::string(100, ' '), .fault = Fault::BREAK_OFF}, Code::ERROR},
      {{.body = CITIES, .fault = Fault::NONSENSE}, Code::ERROR},
      {{.fault = Fault::HANG}, Code::ERROR},
      {{.body = CITIES}, Code::PASS},
  };
  // The host that hangs is given up only when the timeout has run out, so a short one keeps the
  // test quick.
  config.timeout = 1;
  for (size_t i = 0; i < cases.size(); ++i) {
    const HttpServer host([&](const auto&) { return cases[i].first; });
    config.generateAddresses = {host.Address("")};
    EXPECT_EQ(Await(WebServiceManager().RandomSuggestion(false)).code, cases[i].second) << "case " << i;
  }
}

TEST_F(WebService, ChecksEveryHostOfAGroup) {
  config.generateAddresses = {server.Address("/a"), server.Address("/b"), server.Address("/c"), server.Address("/d")};
  // The four addresses lead to one server, so count runs across them: whichever host is asked
  // third gives the first answer that can be read, and the fourth is left alone.
  answer = [count = 0](const auto&) mutable { return HttpServer::Reply{.body = ++count < 3 ? "nonsense" : CITIES}; };
  const auto response = Await(WebServiceManager().RandomSuggestion(false));
  EXPECT_EQ(response.request.body, CITIES);
  const auto asked = Asked();
  EXPECT_EQ(asked.size(), 3u);
  EXPECT_EQ(std::set(asked.begin(), asked.end()).size(), 3u) << "none twice";
}

TEST_F(WebService, FailsWithoutAServerThatCouldAnswer) {
  config.cdnAdresses = {server.Address("/cdn")};
  const auto response = Await(WebServiceManager().RandomDistrictService());
  EXPECT_EQ(response.code, Code::ERROR);
  EXPECT_FALSE(response.request.IsOk());
  // A random district has no file on the CDN, so the host in that group is not even asked.
  EXPECT_THAT(Asked(), ElementsAre());
}

}  // namespace
}  // namespace corvantis
