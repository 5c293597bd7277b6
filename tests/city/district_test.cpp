#include <gmock/gmock.h>

#include "city/districtoccupants.h"
#include "city/testtown.h"
#include "incidents/map/scene.h"
#include "support/eventrecord.h"
#include "support/runninglevel.h"
#include "units/staff/dispatcher.h"

namespace corvantis {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct TestUnit final : IDistrictUnit {
  ObjectType SquadType() const override { return ObjectType::FIRE; }
  bool ControlledByDispatcher() const override { return controlled; }
  bool IsInNormalState() const override { return normal; }
  void AssignToDistrict(const std::shared_ptr<District>& to) override { district = to.get(); }
  void ReturnToDispatcher() override { controlled = true; }
  bool controlled = false, normal = true;
  District* district = nullptr;
};

class OneDistrict : public TestTown, public EventRecord {
 protected:
  OneDistrict() {
    AddDistrict(0, 10);
    AddStreet(1, 9);
    for (const float x : {2, 4}) AddPlace("school", {x, -5}, x < 3 ? "west" : "east");
    district = Build().districts[0];
  }

  RunningLevel game;
  std::shared_ptr<District> district;
};

TEST_F(OneDistrict, CountsItsScenesAndTellsOfEachChange) {
  Note(district->toDispatcher.AddScene, "dispatcher");
  Note(district->SceneCountChanged, "count");
  Note(district->OnDistrictDataInfoNeedUpdate, "info");
  Scene& first = game.world.Create("fire").Add<Scene>();
  Scene& second = game.world.Create("theft").Add<Scene>();
  district->RegisterScene(first);
  district->RegisterScene(first);
  EXPECT_THAT(Heard(), ElementsAre("count", "info"));
  EXPECT_THAT(log.lines.back(), testing::StartsWith("Trying to add scene fire to area D1"));

  const auto dispatcher = std::make_shared<Dispatcher>();
  dispatcher->AssignToArea(*district);
  district->RegisterScene(second);
  second.PlayerReacted();
  EXPECT_THAT(Heard(), ElementsAre("dispatcher", "count", "info", "info"));
  EXPECT_EQ(district->SceneCount(), 2);
  EXPECT_EQ(district->InterventionCount(), 1);

  district->UnregisterScene(second);
  second.PlayerReacted();
  EXPECT_THAT(Heard(), ElementsAre("count", "info"));
  EXPECT_THAT(district->Scenes(), ElementsAre(&first));
}

TEST_F(OneDistrict, AUnitThatLeavesForgetsItOnlyUnderADispatcher) {
  Note(district->toDispatcher.AddUnit, "add");
  Note(district->toDispatcher.RemoveUnit, "remove");
  TestUnit unit;
  district->RegisterUnit(unit);
  district->RegisterUnit(unit);
  EXPECT_EQ(district->GetNumberOfUnits(ObjectType::FIRE), 1);
  EXPECT_EQ(district->GetNumberOfUnits(ObjectType::POLICE), 0);
  district->UnregisterUnit(unit);
  EXPECT_EQ(unit.district, district.get());

  const auto dispatcher = std::make_shared<Dispatcher>();
  dispatcher->AssignToArea(*district);
  district->RegisterUnit(unit);
  EXPECT_THAT(Heard(), IsEmpty());
  unit.controlled = true;
  district->RegisterUnit(unit);
  district->UnregisterUnit(unit);
  district->UnregisterUnit(unit);
  EXPECT_THAT(Heard(), ElementsAre("add", "remove"));
  EXPECT_EQ(unit.district, nullptr);
}

TEST_F(OneDistrict, ANewDispatcherReplacesTheOldAndGetsTheUnitsWhenADutyStarts) {
  TestUnit ready, broken;
  broken.normal = false;
  district->RegisterUnit(ready);
  district->RegisterUnit(broken);
  game.Game().DutyStarted();
  EXPECT_FALSE(ready.controlled);

  const auto old = std::make_shared<Dispatcher>(), fresh = std::make_shared<Dispatcher>();
  old->AssignToArea(*district);
  Note(district->DispatcherChanged, "changed");
  Note(District::DispatcherChangedStatic, "any");
  fresh->AssignToArea(*district);
  EXPECT_THAT(Heard(), ElementsAre("changed", "changed", "any"));
  EXPECT_THAT(old->DistrictsId, IsEmpty());
  game.Game().DutyStarted();
  EXPECT_TRUE(ready.controlled);
  EXPECT_FALSE(broken.controlled);
}

TEST_F(OneDistrict, TheDaughtersSchoolIsKeptWhereItStillExists) {
  auto& choice = game.Level().campaignData;
  const auto school = [&] { return Addresses(Build().GetPoisOfType(PoiType::DAUGHTER_SCHOOL)); };
  EXPECT_EQ(choice.daughterSchoolDistrict, 0);
  EXPECT_EQ(choice.daughterSchoolPoi, 0);
  choice.daughterSchoolPoi = 1;
  EXPECT_THAT(school(), ElementsAre("east"));
  for (const int outside : {2, -1}) {
    choice.daughterSchoolDistrict = choice.daughterSchoolPoi = outside;
    EXPECT_THAT(school(), ElementsAre("west"));
    EXPECT_EQ(choice.daughterSchoolDistrict, 0);
  }
  EXPECT_TRUE(model->city->GetPoiOfType(PoiType::DAUGHTER_SCHOOL));
}

}  // namespace
}  // namespace corvantis
