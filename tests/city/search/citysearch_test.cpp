/*
 * Runs the search for a city against a small local web server or none at all. A test sets the
 * reply, lets a query run to its end and then reads the listed names, the state of the search or
 * the districts it announced. Without a useful answer from the servers the installed cities stand
 * in, and cities chosen before are remembered and listed first.
 */
#include "city/search/citysearch.h"

#include <gmock/gmock.h>

#include "config/playerconfig.h"
#include "config/webserviceconfig.h"
#include "core/serialization/serializer.h"
#include "core/text/lxmanager.h"
#include "engine/files/file.h"
#include "map/records/builtincities.h"
#include "map/records/districtsdata.h"
#include "support/headlessgame.h"
#include "support/httpserver.h"

namespace corvantis {
namespace {

using testing::ElementsAre;
using SearchState = CitySearch::State;

// The doubled braces are for the formatter and come out single; {0} takes the number of roads and
// {1} the status. The number of roads decides whether the one area is large enough to play.
std::string DistrictsWith(int roads, const std::string& status = "OK") {
  return engine::Format(R"({{"name": "x", "status": "{1}", "areas": [{{"id": 1, "roads": {0},
                                "bounds": [{{"x": [0], "y": [0]}}]}}]}})",
                        roads, status);
}

struct CitySearchTest : testing::Test, engine::Subscriber {
  // The search is made here and not with the fixture, so that the server's address is in the
  // settings beforehand. What the search announces later lands in found and foundId.
  void Begin(bool withServer) {
    if (withServer) Config::instance().devConfig.webService->generateAddresses = {server.Address("/")};
    search.emplace();
    search->DistrictsFound.Add(this, [this](std::shared_ptr<DistrictsData> districts, std::optional<int64_t> id) {
      found = districts, foundId = id;
    });
  }
  // Waits for the background jobs too before it reads the list. Many callers ignore the names and
  // use it just to carry a routine through.
  std::vector<std::string> Listed(engine::Routine query) {
    game.Run(std::move(query));
    game.application.jobs.WaitForAll();
    std::vector<std::string> names;
    for (const FoundCity& city : search->cities) names.push_back(city.suggestion.name);
    return names;
  }

  // Members are destroyed in reverse order, so the search goes first, then the server, and the
  // reply that the server's handler reads outlives it.
  HeadlessGame game;
  // Until a test sets a body, the server answers with an error.
  HttpServer::Reply reply{.status = 500};
  HttpServer server{[this](const auto&) { return reply; }};
  std::optional<CitySearch> search;
  std::shared_ptr<DistrictsData> found;
  std::optional<int64_t> foundId;
};

TEST_F(CitySearchTest, WithoutServersTheInstalledCitiesAnswer) {
  Begin(false);
  EXPECT_THAT(Listed(search->LoadSuggestions()), testing::SizeIs(BuiltinCities::List().size()));
  // A random pick narrows the list to one city, and it stays that way until randomizedPlace is
  // cleared.
  EXPECT_THAT(Listed(search->SearchRandomPlace()), testing::SizeIs(1));
  EXPECT_FALSE(search->cities.front().suggestion.population);
  EXPECT_THAT(Listed(search->LoadSuggestions()), testing::SizeIs(1)) << "until it is forgotten";
  search->randomizedPlace.reset();
  // Part of a name is enough, in any case of letters.
  EXPECT_THAT(Listed(search->SearchByName("BRANDENB")), ElementsAre("Neubrandenburg"));
  // The word does not occur in the name of the city that is listed.
  EXPECT_THAT(Listed(search->SearchByName("vaduz")), ElementsAre("Liechtenstein"));
  Listed(search->SearchByName("Atlantis"));
  EXPECT_EQ(search->state, SearchState::NOT_FOUND);
  // Finding the player takes a server, so without one this ends in a state of its own and not in
  // NOT_FOUND.
  Listed(search->SearchByIp());
  EXPECT_EQ(search->state, SearchState::NO_LOCATION);

  EXPECT_THAT(Listed(search->SearchByLatLon(47, 9)), ElementsAre("Liechtenstein"));
  Listed(search->Choose(search->cities.front()));
  EXPECT_EQ(found->name, "Liechtenstein");
  EXPECT_FALSE(foundId) << "its saves must not depend on servers";
  // The chosen city moves to the front; the size checked next shows that it is not listed twice.
  EXPECT_EQ(Listed(search->LoadSuggestions()).front(), "Liechtenstein");
  EXPECT_THAT(search->cities, testing::SizeIs(BuiltinCities::List().size()));
}

TEST_F(CitySearchTest, ATownThatWasAddedOnceMoreIsNotTakenForTheFirst) {
  // The twin has the same districts as the installed city and differs in its names alone, so a
  // comparison of the areas could not tell them apart.
  const auto twin = BuiltinCities::ReadDistricts("liechtenstein");
  twin->name = "Tvilling";
  // Further names are separated by line breaks. They are found without regard to accents or case,
  // as the three spellings below show.
  twin->otherNames = "Twin\nTvíburi";
  engine::WriteFile(BuiltinCities::PlayersFolder() / "DistrictsData/my_twin.json", Serializer::ObjectToJsonFast(*twin));
  Begin(false);
  for (const char* typed : {"twin", "tviburi", "TVÍBURI"})
    EXPECT_THAT(Listed(search->SearchByName(typed)), ElementsAre("Tvilling")) << typed;
  Listed(search->Choose(search->cities.front()));
  EXPECT_EQ(found->name, "Tvilling");
  EXPECT_THAT(Listed(search->LoadSuggestions()), testing::IsSupersetOf({"Tvilling", "Liechtenstein"}));
}

TEST_F(CitySearchTest, CountriesAreKnownInEnglishAndInThePlayersLanguage) {
  LXManager::SetCurrentLocSet("de-DE");
  Begin(false);
  for (const char* typed : {"germany", "deutschland"})
    EXPECT_THAT(Listed(search->SearchByName(typed)), testing::Contains("Neubrandenburg")) << typed;
  // The language is global and would carry over into later tests. A failed EXPECT does not end the
  // test, so this line is still reached.
  LXManager::SetCurrentLocSet("en-US");
}

TEST_F(CitySearchTest, AServerThatFailsIsStoodInFor) {
  Begin(true);
  EXPECT_THAT(Listed(search->SearchByName("liecht")), ElementsAre("Liechtenstein"));
  // With a server set up that fails, an unknown name ends in ERROR, since nobody can say that the
  // place does not exist; without servers it was NOT_FOUND.
  Listed(search->SearchByName("Atlantis"));
  EXPECT_EQ(search->state, SearchState::ERROR);
}

TEST_F(CitySearchTest, TheSearchNearbyTellsWhereThePlayerLives) {
  Begin(true);
  reply = {.body = R"({"cities": [{"osmId": 7, "name": "Bath", "lat": 51.5, "lon": -2.5}]})"};
  const PlayerConfig& player = Config::instance().playerConfig;
  // A search by name says nothing about the player's home, so the latitude keeps its default of
  // 1000. The same reply to a search by IP is stored.
  Listed(search->SearchByName("bath"));
  EXPECT_EQ(player.lat, 1000);
  Listed(search->SearchByIp());
  EXPECT_EQ(std::pair(player.lat, player.lon), std::pair(51.5f, -2.5f));
}

TEST_F(CitySearchTest, ACityFromTheServersIsKeptUntilItIsForgotten) {
  Begin(true);
  // Of the two cities in the reply, the one with langScore 1 is listed and the one with 2 is not.
  reply = {
      .body =
          R"({"cities": [{"osmId": 6, "name": "Worse", "langScore": 2}, {"osmId": 7, "name": "Bath", "langScore": 1}]})"};
  EXPECT_THAT(Listed(search->SearchByName("bath")), ElementsAre("Bath"));
  reply = {.body = DistrictsWith(501)};
  Listed(search->Choose(search->cities.front()));
  // A city from the servers comes with its osmId, unlike an installed one.
  EXPECT_EQ(foundId, 7);

  reply = {.status = 500};
  // Cleared so that the districts of the first choice can't pass for those of the second.
  found = nullptr;
  EXPECT_EQ(Listed(search->LoadSuggestions()).front(), "Bath");
  Listed(search->Choose(search->cities.front()));
  // The reply is an error by now, so these districts come from what was kept. Their name is that
  // of the city, not the "x" that the server sent.
  ASSERT_TRUE(found);
  EXPECT_EQ(found->name, "Bath");
  EXPECT_NE(Listed(search->Forget(7)).front(), "Bath");
}

TEST_F(CitySearchTest, ServersCanNameTheDistrictsWhereThePlayerIs) {
  Begin(true);
  reply = {.body = DistrictsWith(501)};
  Listed(search->GetDistrictsDataByIp());
  ASSERT_TRUE(found);
  // The districts came without a chosen city, so there is no id to hand on.
  EXPECT_FALSE(foundId);
}

TEST_F(CitySearchTest, DistrictsThatAreOfNoUseEndInAStateThatSaysWhy) {
  Begin(true);
  // 500 roads are still too few, whereas 501 are enough in the tests above. A reply that isn't
  // JSON counts as an error like a status of ERROR.
  const std::pair<std::string, SearchState> cases[] = {{DistrictsWith(500), SearchState::TO_SMALL},
                                                       {R"({"status": "NOT_FOUND"})", SearchState::NOT_FOUND},
                                                       {DistrictsWith(900, "ERROR"), SearchState::ERROR},
                                                       {"<html>", SearchState::ERROR}};
  for (const auto& [body, state] : cases) {
    reply = {.body = body};
    Listed(search->Choose({.suggestion = {.osmId = 8}}));
    EXPECT_EQ(search->state, state) << body;
    EXPECT_FALSE(found);
  }
}

}  // namespace
}  // namespace corvantis
