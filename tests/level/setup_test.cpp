/*
 * Checks the steps that put a level together: taking over a scenario, reading districts from the
 * cache, joining a loaded city to its level, and asking a web service for the neighbours. What
 * links the steps is the shared LevelData, which the tests build by hand and then look at after
 * the call. The last two tests need a running game, and the query test waits on a condition
 * because its answers arrive while the game runs.
 */
#include "level/setup.h"

#include <gmock/gmock.h>

#include "calendar/scriptedweather.h"
#include "catalogue/mailtype.h"
#include "config/webserviceconfig.h"
#include "core/serialization/serializer.h"
#include "level/mails.h"
#include "level/weather.h"
#include "mails/mails.h"
#include "map/records/districtscache.h"
#include "support/httpserver.h"
#include "support/loadedcity.h"
#include "support/logrecord.h"
#include "support/runninglevel.h"

namespace corvantis {
namespace {

using namespace LevelDataHelper;
using testing::Contains;
using testing::HasSubstr;

TEST(LevelSetupTest, AScenarioKeepsThePeopleThatItBrings) {
  const RunningLevel game;
  const auto loaded = std::make_shared<LevelData>();
  const auto player = loaded->player = PersonDetails::Builder().Build();
  const auto districts = RunningLevel::OneDistrict();
  // One districts pointer goes in and must come out in both places, not as copies; the boss and
  // the call generator, which the scenario lacks, are filled in.
  const LevelData& level = *ScenarioLevelData(districts, loaded);
  EXPECT_EQ(level.player, player);
  EXPECT_TRUE(level.boss && level.callGenerator);
  EXPECT_TRUE(level.districtsData == districts && level.neighboursData == districts);
  EXPECT_EQ(level.dificulty, Dificulty::NORMAL);
}

TEST(LevelSetupTest, OnlyGoodAnswersAreTakenFromTheCache) {
  const RunningLevel game;
  DistrictsData city = *RunningLevel::OneDistrict();
  engine::WriteFile(DistrictsCacheFile(1), Serializer::ObjectToJsonFast(city));
  // One above OK makes city 2 readable JSON with a status that isn't OK. City 3 is cut-off JSON,
  // and for city 4 no file is written; all three must end in null.
  city.status = static_cast<ResponseStatus>(static_cast<int>(ResponseStatus::OK) + 1);
  engine::WriteFile(DistrictsCacheFile(2), Serializer::ObjectToJsonFast(city));
  engine::WriteFile(DistrictsCacheFile(3), "{");
  EXPECT_EQ(LoadDistrictsDataFromCache(1)->name, "Testville");
  for (const int id : {2, 3, 4}) EXPECT_EQ(LoadDistrictsDataFromCache(id), nullptr) << id;
}

TEST(LevelSetupTest, ACityBringsItsDistrictsAndItsWeatherAndLeavesTheMailsWaiting) {
  HeadlessGame game;
  const Catalogue catalogue;
  const LoadedCity city(game, "liechtenstein");
  GameManager& manager = engine::World::Current().Create("GameManager").Add<GameManager>();
  manager.SetLevelData(std::make_shared<LevelData>());
  AddMail(Mails::Tip()), AddMail(Mails::WeatherHeat());
  FinishLoadingCityData(*city.map->cityArea);
  ASSERT_EQ(manager.levelData->mailBox.MailsToSend().size(), 1u) << "old weather is no news";
  EXPECT_EQ(manager.levelData->mailBox.MailsToSend()[0].mail->id, "mail_tipMobile");
  EXPECT_EQ(Districts().size(), 1 + BuiltinCities::ReadDistricts("liechtenstein")->areas.size());

  manager.levelData->isNight = true;
  NewWeather({.temperature = std::vector<float>(12, 35)});
  EXPECT_EQ(manager.weather, manager.levelData->weatherData);
  EXPECT_THAT(GetCurrentWeatherConditions(11), testing::IsSupersetOf({testing::Pair(IncidentTagType::Night, 1),
                                                                      testing::Pair(IncidentTagType::Hot, 1)}));
}

TEST(LevelSetupTest, AQueryReplacesTheNeighboursOnlyWithAGoodAnswer) {
  HeadlessGame game;
  const std::string answer = Serializer::ObjectToJsonFast(*RunningLevel::OneDistrict());
  const HttpServer server([&](const HttpServer::Request& request) {
    return HttpServer::Reply{.body = request.target.find("osmId=7") == std::string::npos ? "no JSON" : answer};
  });
  Config::instance().devConfig.webService->generateAddresses = {server.Address("")};
  const auto abandoned = std::make_shared<LevelData>(), level = std::make_shared<LevelData>();
  const auto saved = level->neighboursData = std::make_shared<DistrictsData>();

  LogRecord log;
  // Id 7 would get a good answer, but the next query starts before the game has run, and the null
  // at the end shows that this one stored nothing.
  RunQuery(GetDistrictsData(7, abandoned));
  RunQuery(GetDistrictsData(8, level));
  // A failure leaves the level as it was, so the log is the one thing to wait for.
  game.RunUntil([&] { return testing::Value(log.lines, Contains(HasSubstr("LocToDistricts service failed"))); });
  EXPECT_EQ(level->neighboursData, saved);

  RunQuery(GetDistrictsData(7, level));
  game.RunUntil([&] { return level->neighboursData != saved; });
  EXPECT_EQ(level->neighboursData->name, "Testville");
  EXPECT_EQ(abandoned->neighboursData, nullptr);
}

}  // namespace
}  // namespace corvantis
