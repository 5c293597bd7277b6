/*
 * Starts games through the custom start commands and compares the city, money, units, vehicles and
 * story that result with what the start data promise. Each test opens a game without screens,
 * sends the start command and then waits for the new game before it reads any state. The last one
 * goes on to steer a unit with a key press.
 */
#include "flow/start/customstart.h"

#include "city/cityarea.h"
#include "devtools/developergame.h"
#include "incidents/map/scene.h"
#include "level/progressdata.h"
#include "map/records/builtincities.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"
#include "story/storymodule.h"
#include "units/chase/chasetask.h"
#include "units/command/unitselection.h"
#include "units/map/unit.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

TEST(CustomStart, BeginsAsItsFileSays) {
  DeveloperGame game(Screens::NONE);
  game.Do("StartCustom small_town"), game.EnterGame();
  const LevelData& level = game.Level();
  EXPECT_EQ(game.Game().cityArea->districts.size(), 2u);
  EXPECT_EQ(level.money, 250'000);
  EXPECT_EQ(game.Game().unitList.size(), 3u);
  EXPECT_TRUE(level.progressData->HasVehicle("ve_polheli"));
  EXPECT_TRUE(level.storyModulesList.front()->IsInProgress());
  EXPECT_THAT(game.errors, testing::IsEmpty());
  // Counts anew at each call, so the same lambda serves before and after the command.
  const auto active = [&] { return std::ranges::count_if(level.storyModulesList, &StoryModule::IsInProgress); };
  const auto before = active();
  game.Do("ActivateAllStoryModule");
  EXPECT_GT(active(), before);
}

TEST(CustomStart, TheDevelopersStartsNameDistrictsAndVehiclesThatExist) {
  DeveloperGame game(Screens::NONE);
  const CustomStartData many = CustomStartData::StartWithMultipleDistricts();
  const auto city = BuiltinCities::ReadDistricts(many.cityName);
  // A count of 1 rules out both a misspelt name and one that two districts share.
  for (const std::string& name : many.cityDistricts)
    EXPECT_EQ(std::ranges::count(city->areas, name, &DistrictBounds::name), 1);
  // The first start may be refused, so its result is ignored. The second one replaces it, hence
  // the single district below.
  game.Tries("StartWithMultipleDistricts"), game.Do("StartWithoutChoosingCity"), game.EnterGame();
  EXPECT_EQ(game.Game().cityArea->districts.size(), 1u);
  EXPECT_TRUE(game.Level().progressData->defuseRobotUnlock);
  for (const std::string& id : CustomStartData::StartWithoutChoosingCity().unlockedVehicles)
    EXPECT_TRUE(game.Level().progressData->HasVehicle(id)) << id;
  EXPECT_THAT(game.errors, testing::IsEmpty());
}

TEST(TasksTestScene, TSendsTheBikeAfterTheRunner) {
  DeveloperGame game(Screens::NONE);
  game.Do("TasksTestScene");
  // The instance is tested first because it may be null while the scene loads.
  game.RunUntil([] { return GameManager::instance && GameManager::instance->IsOnDuty(); });
  ASSERT_EQ(game.Game().unitList.size(), 1u);
  // The key acts on the selection, so the unit must be selected before it's pressed.
  game.Game().unitSelection->SelectUnit(*game.Game().unitList[0]);
  game.Press('t');
  EXPECT_TRUE(game.Game().unitList[0]->GetTaskExecuter().Current<ChaseTask>());
}

}  // namespace
}  // namespace corvantis
