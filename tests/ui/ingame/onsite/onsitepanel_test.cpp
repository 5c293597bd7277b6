#include <gtest/gtest.h>

#include "calendar/timecontroller.h"
#include "catalogue/vehicletype.h"
#include "engine/files/folders.h"
#include "engine/ui/graphics/image.h"
#include "level/weatherforecast.h"
#include "onsite/stage/squadobject.h"
#include "onsite/stage/stagecatalogue.h"
#include "scenarios/dutystory.h"
#include "support/onsitegame.h"
#include "ui/ingame/onsite/onsitelook.h"
#include "ui/ingame/onsite/stagelight.h"
#include "ui/toolkit/tooltips/tooltip.h"

namespace corvantis {
namespace {

TEST(OnsitePanel, FollowsTheWorkAndOutlivesTheScene) {
  OnsiteGame game(Screens::ALL, 1, {1920, 1080});
  game.Stage(
      R"(<injured id="victim" properties="blockedBy = fire"/><fireWork id="fire" properties="workAmount = 300"/>)");
  game.scene->incidentScene->name = "Garage on fire";
  game.Send("re_engine");
  game.scene->OnClick({.showInfoPanel = true});
  game.PlayUntil([&] { return game.Item("fire").WorkingMembers().size() == 4; });
  game.Wait(0.6);
  EXPECT_EQ(game.TextOf("sceneItemList/row#1/name"), "Fire");
  EXPECT_EQ(game.TextOf("sceneItemList/row#2/state"), "Stable · First: Fire");

  game.PointAt("sceneItemList/row#1");
  game.Wait(0.6);
  EXPECT_TRUE(game.Shows("lists/workLines"));

  game.PlayToEnd();
  game.Wait(2);
  EXPECT_FALSE(game.Shows("sceneItemList"));
  EXPECT_EQ(game.errors, std::vector<std::string>());
}

TEST(OnsitePanel, UprightItsListsBeginInSight) {
  OnsiteGame game(Screens::ALL, 1, {800, 1280});
  game.Stage(R"(<fireWork id="fire" properties="workAmount = 300"/>)");
  game.Send("re_engine");
  game.scene->OnClick({.showInfoPanel = true});
  game.PlayUntil([&] { return game.Item("fire").WorkingMembers().size() == 4; });
  game.Wait(0.6);
  const engine::Rect squad = game.PlaceOf("squadList/row#1/state");
  EXPECT_GT(squad.y, game.PlaceOf("aarRow").Top());
  EXPECT_LT(squad.Top(), game.PlaceOf("OnsitePage/view").y);
}

TEST(OnsitePanel, WhoIsStillThereHasHisFaceWhenItOpensAgain) {
  OnsiteGame game(Screens::ALL);
  game.Stage(R"(<fireWork id="fire" properties="workAmount = 3000"/>)");
  game.Send("re_engine");
  const auto face = [&] { return game.Shown("OnsitePage/view/portrait/headImage").Get<engine::Image>()->SpriteName(); };
  game.scene->OnClick({.showInfoPanel = true});
  game.PlayUntil([&] { return game.Item("fire").WorkingMembers().size() == 4; });
  game.Wait(0.6);
  const std::string before = face();
  EXPECT_NE(before, "");
  game.Click("incidentInfo/closeButton");
  game.Wait(1);
  game.scene->OnClick({.showInfoPanel = true});
  game.Wait(0.6);
  EXPECT_EQ(face(), before);
}

TEST(OnsitePanel, ATooltipStaysThoughSomebodyElseLeaves) {
  OnsiteGame game(Screens::ALL);
  game.Stage(R"(<fireWork id="fire" properties="workAmount = 3000"/>)");
  game.Send("re_engine");
  game.scene->OnClick({.showInfoPanel = true});
  game.PlayUntil([&] { return game.Item("fire").WorkingMembers().size() == 4; });
  TimeController::PauseGame();
  game.PointAt("OnsitePage/view/member#4");
  game.Wait(1);
  EXPECT_TRUE(Tooltip::IsShown());
  game.stage->squads.front()->Withdraw(*game.stage->teamMembers.front());
  game.Frames(3);
  EXPECT_TRUE(Tooltip::IsShown());
}

TEST(OnsitePanel, OnlyWhoWontLastTheDutyIsCritical) {
  OnsiteGame game;
  game.Stage(R"(<injured id="bleeding" properties="hp = 70; hpchange = 0.06; needsHospital = True"/>
                <injured id="chilled" properties="hp = 70; hpchange = 0.01; needsHospital = True"/>
                <injured id="calm" properties="hp = 70; hpchange = 0.01"/>)");
  const auto state = [&](const char* id) { return ItemLook::Of(game.Item(id)).state; };
  EXPECT_EQ(state("bleeding"), "Critical condition");
  EXPECT_EQ(state("chilled"), "Serious condition");
  EXPECT_EQ(state("calm"), "Serious condition");
}

TEST(OnsitePanel, EveryBackgroundAndEveryVehicleOfAServiceHasItsPicture) {
  const StartedGame game;
  const auto exists = [](const std::string& name) {
    return std::filesystem::exists(engine::GameFolders().data / "Stages" / (name + ".png"));
  };
  for (const OnsiteBackground& background : StageCatalogue::Get().backgrounds) {
    EXPECT_TRUE(exists("Grounds/" + background.ground)) << background.id;
    EXPECT_TRUE(exists("Grounds/" + background.ground + "_lamps")) << background.id;
    EXPECT_TRUE(exists("Grounds/" + background.ground + "_snow")) << background.id;
    EXPECT_TRUE(exists("Grounds/" + background.ground + "_rain")) << background.id;
    for (const StageProp& prop : background.props) EXPECT_TRUE(exists("Props/" + prop.picture)) << prop.picture;
  }
  for (const auto& vehicle : GameContent::instance().GetAllVehicles()) {
    if (vehicle->type == ObjectType::CIVILIAN) continue;
    EXPECT_EQ(StageCatalogue::Get().ModelOf(vehicle.get()).id, vehicle->id);
    EXPECT_TRUE(exists("Props/" + vehicle->id)) << vehicle->id;
    EXPECT_TRUE(exists("Props/" + vehicle->id + "_lamps")) << vehicle->id;
  }
}

TEST(StageCatalogue, AVehicleWithoutAModelLooksLikeItsServiceAndSize) {
  const StartedGame game;
  const std::tuple<ObjectType, int, const char*, const char*> vehicles[] = {
      {ObjectType::POLICE, 4, "", "ve_polcar"},      {ObjectType::POLICE, 8, "", "ve_polvan"},
      {ObjectType::MEDICAL, 2, "", "ve_medcar"},     {ObjectType::MEDICAL, 4, "", "ve_medvan"},
      {ObjectType::MEDICAL, 4, "air", "ve_medheli"}, {ObjectType::FIRE, 6, "", "ve_firetruck"}};
  for (const auto& [service, seats, terrain, model] : vehicles) {
    VehicleType vehicle;
    vehicle.id = vehicle.onsiteModel = "ve_of_a_mod";
    vehicle.type = service, vehicle.teammembersSeats = seats, vehicle.terrain = terrain;
    EXPECT_EQ(StageCatalogue::Get().ModelOf(&vehicle).id, model);
    vehicle.onsiteModel = "ve_ladder";
    EXPECT_EQ(StageCatalogue::Get().ModelOf(&vehicle).id, "ve_ladder");
  }
}

TEST(StageLight, FollowsTheClockThroughDayAndNight) {
  const auto at = [](int hour, int minute = 0) {
    return StageLight::At(engine::DateTime(std::chrono::hours(hour) + std::chrono::minutes(minute)));
  };
  for (const int noonOrShiftStart : {8, 12, 36}) {
    EXPECT_EQ(at(noonOrShiftStart).sky, engine::WHITE);
    EXPECT_EQ(at(noonOrShiftStart).lamps, 0);
  }
  for (const int night : {0, 2, 23}) EXPECT_EQ(at(night).lamps, 1);
  // While the weather shows the moon, lamps are lit, and while it shows the sun, daylight is stronger.
  for (const StageLight& underMoon : {at(7, 45), at(20)}) EXPECT_GE(underMoon.lamps, 0.5f);
  EXPECT_LT(at(19, 59).lamps, 0.5f);
  EXPECT_LT(at(19).sky.r, at(18).sky.r);
  EXPECT_GT(at(19).sky.r, at(20).sky.r);
}

TEST(StageLight, ThingsAreDarkAtNightButForThoseInALitRoom) {
  const StageLight day = StageLight::At(engine::DateTime(std::chrono::hours(12)));
  StageLight night = StageLight::At(engine::DateTime(std::chrono::hours(23)));
  EXPECT_EQ(day.OfThings(false), engine::WHITE);
  EXPECT_LT(night.OfThings(false).r, 0.7f);
  EXPECT_EQ(night.OfThings(true), engine::WHITE);
  night.lamps = 0;
  EXPECT_EQ(night.OfThings(true), night.OfThings(false));

  const OnsiteBackground &home = StageCatalogue::Get().Background("Home"),
                         street = StageCatalogue::Get().backgrounds[0];
  EXPECT_TRUE(home.IsIndoors({0, 0, 0}));
  EXPECT_FALSE(home.IsIndoors({-7, 0, 0}));
  EXPECT_FALSE(street.IsIndoors({0, 0, 0}));
}

TEST(StageLight, NoLampShinesWithoutPower) {
  OnsiteGame game;
  game.Stage("<injured/>");
  game.Game().levelData->isNight = true;
  TimeController::SetTimeSinceDutyStart(TimeController::DutyTime() / 2);
  EXPECT_EQ(StageLight::On(*game.stage).lamps, 1);
  game.Game().story->disasters.darkDistricts = {game.scene->MyDistrict()};
  EXPECT_EQ(StageLight::On(*game.stage).lamps, 0);
}

TEST(StageLight, SnowLiesWhereItHasFallen) {
  OnsiteGame game;
  game.Stage("<injured/>");
  WeatherForecast& weather = *game.Game().weather;
  weather.precipitation = {0, 1, 0, 9};
  const auto snowAt = [&](int slot) {
    game.Game().currentWeatherTime = slot;
    return StageLight::On(*game.stage).snow;
  };
  weather.changeRainToSnow = true;
  EXPECT_EQ(snowAt(0), 0);
  EXPECT_GT(snowAt(1), 0);
  EXPECT_EQ(snowAt(2), snowAt(1));
  EXPECT_EQ(snowAt(FORECAST_DIV - 1), 1);
  weather.changeRainToSnow = false;
  EXPECT_EQ(snowAt(FORECAST_DIV - 1), 0);
}

TEST(StageLight, TheGroundDriesAfterTheRain) {
  OnsiteGame game;
  game.Stage("<injured/>");
  WeatherForecast& weather = *game.Game().weather;
  weather.precipitation = {0, 0.6f, 0, 0};
  weather.changeRainToSnow = false;
  const auto rainAt = [&](int slot) {
    game.Game().currentWeatherTime = slot;
    return StageLight::On(*game.stage).rain;
  };
  EXPECT_EQ(rainAt(0), 0);
  EXPECT_EQ(rainAt(1), 1);
  EXPECT_GT(rainAt(2), 0);
  EXPECT_LT(rainAt(2), 1);
  EXPECT_EQ(rainAt(3), 0);
  weather.changeRainToSnow = true;
  EXPECT_EQ(rainAt(1), 0);
}

}  // namespace
}  // namespace corvantis
