#include "level/progressdata.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "catalogue/gear/geartype.h"
#include "catalogue/vehicletype.h"
#include "staff/vehicleinstance.h"
#include "support/logrecord.h"
#include "support/runninglevel.h"

namespace corvantis {
namespace {

using testing::ElementsAre;

class ProgressDataTest : public testing::Test, public engine::Subscriber {
 protected:
  using Gears = ProgressData::Gears;

  ProgressDataTest() {
    ProgressData::UnlockedFeatures.Add(this, [this](const ProgressData&) { heard.push_back("features"); });
    ProgressData::UnlockedVehicles.Add(this, [this](const ProgressData::Vehicles& added) {
      heard.push_back("vehicles " + std::to_string(added.size()));
    });
    ProgressData::UnlockedGears.Add(
        this, [this](const Gears&, const Gears& added) { heard.push_back("gears " + std::to_string(added.size())); });
  }

  RunningLevel game;
  ProgressData& progress = *game.Level().progressData;
  GameContent& content = GameContent::instance();
  std::vector<std::string> heard;
};

TEST_F(ProgressDataTest, FeaturesAndStages) {
  progress.Unlock(ProgressUnlocks::Dog);
  progress.Unlock(ProgressUnlocks::Nothing);
  progress.Unlock(CareerStage::SENIOR);
  progress.Unlock(CareerStage::SENIOR);
  progress.Unlock(CareerStage::JUNIOR);
  EXPECT_EQ(heard.size(), 3u);
  EXPECT_TRUE(progress.dogUnlock);
  EXPECT_EQ(progress.maxUnlockedCareerStage, CareerStage::SENIOR);
  EXPECT_EQ(progress.GetUnlockCount(), 2) << "dogs don't count";
  for (const engine::Enumerator& feature : EnumeratorsOf(ProgressUnlocks()))
    progress.Unlock(static_cast<ProgressUnlocks>(feature.value));
  EXPECT_EQ(progress.GetUnlockCount(), 10);
}

TEST_F(ProgressDataTest, EachThingOnceAndNoUnknownOne) {
  const std::shared_ptr<GearType> gear = content.GetAllGears().front();
  const LogRecord log;
  progress.UnlockVehicles({"ve_polcar", "ve_none", "ve_polcar"});
  progress.UnlockVehicles({"ve_polcar"});
  progress.UnlockGears({gear->id, std::string("ge_none"), gear->id});
  progress.UnlockGears({gear->id});
  progress.UnlockGears(Gears{std::make_shared<GearType>(*gear)});
  EXPECT_THAT(heard, ElementsAre("vehicles 1", "vehicles 0", "gears 1", "gears 0"));
  EXPECT_THAT(log.lines, testing::IsSupersetOf(
                             {"There is no vehicle 've_none' to unlock", "There is no gear 'ge_none' to unlock"}));
}

TEST_F(ProgressDataTest, ReleasedUpToTheComingDuty) {
  const auto& vehicles = content.GetAllVehiclesCanBeUnlockToBuy();
  const auto& gears = content.GetAllGears();
  for (const auto& type : vehicles) type->unlockOnDuty = -1;
  for (const auto& type : gears) type->unlockOnDuty = -1;
  vehicles[0]->unlockOnDuty = gears[0]->unlockOnDuty = 9;
  vehicles[1]->unlockOnDuty = gears[1]->unlockOnDuty = 8;
  game.Level().dutyNumber = 4;
  game.Level().dutiesFromStartingStage = 3;
  progress.UnlockBasedOnDutyNumber();
  ASSERT_EQ(progress.unlockedVehicles.size(), 1u);
  EXPECT_EQ(progress.unlockedVehicles[0]->ofTypeId, vehicles[1]->id);
  EXPECT_THAT(progress.unlockedGears, ElementsAre(gears[1]));
  progress.UnlockGearsBasedOnDuty(9);
  EXPECT_THAT(progress.unlockedGears, ElementsAre(gears[1], gears[0]));
  EXPECT_EQ(progress.unlockedVehicles.size(), 1u);
  progress.UnlockVehiclesBasedOnDuty(9);
  EXPECT_EQ(progress.unlockedVehicles.size(), 2u);
}

TEST_F(ProgressDataTest, HiddenGearStaysUnlocked) {
  const auto own = std::make_shared<GearType>();
  own->id = "own";
  GearType inCatalogue = *own;
  progress.AddCustomGear(own);
  progress.AddCustomGear(own);
  progress.HideCustomGear(inCatalogue);
  EXPECT_THAT(heard, ElementsAre("gears 1", "gears 1", "gears 0"));
  EXPECT_THAT(progress.unlockedGears, ElementsAre(own));
  EXPECT_TRUE(own->hiddenInShop) << "the level's own copy is the one that is saved";
}

}  // namespace
}  // namespace corvantis
