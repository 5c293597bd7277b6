/*
 * Checks a district of a small made-up town by what it announces, counts and settles on. The
 * fixture builds one district with a street and two schools; the tests then register scenes,
 * assign dispatchers or rebuild the town. Events are noted as they come, and reading them starts
 * the record afresh, so an expectation covers just what happened since the last reading.
 */
#include <gmock/gmock.h>

#include "city/testtown.h"
#include "duty/districtfigures.h"
#include "incidents/map/scene.h"
#include "staff/dispatcher.h"
#include "support/eventrecord.h"
#include "support/runninglevel.h"

namespace corvantis {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class OneDistrict : public TestTown, public EventRecord {
 protected:
  OneDistrict() {
    AddDistrict(0, 10);
    AddStreet(1, 9);
    // The order matters: the west school gets index 0 and the east one index 1, which the school
    // test relies on.
    for (const float x : {2, 4}) AddPlace("school", {x, -5}, x < 3 ? "west" : "east");
    district = Build().districts[0];
  }

  RunningLevel game;
  std::shared_ptr<District> district;
};

TEST_F(OneDistrict, CountsItsScenesAndTellsOfEachChange) {
  Note(district->SceneCountChanged, "count");
  Note(district->OnDistrictDataInfoNeedUpdate, "info");
  Scene& first = game.world.Create("fire").Add<Scene>();
  Scene& second = game.world.Create("theft").Add<Scene>();
  district->RegisterScene(first);
  // The second registration of the same scene is refused with a log line and raises no further
  // events.
  district->RegisterScene(first);
  EXPECT_THAT(Heard(), ElementsAre("count", "info"));
  EXPECT_THAT(log.lines.back(), testing::StartsWith("Trying to add a scene to area D1"));

  district->RegisterScene(second);
  // The reaction changes the count of interventions but adds nothing to the events of the
  // registration before it.
  second.PlayerReacted();
  EXPECT_THAT(Heard(), ElementsAre("count", "info"));
  EXPECT_EQ(district->SceneCount(), 2);
  EXPECT_EQ(InterventionCount(*district), 1);

  district->UnregisterScene(second);
  EXPECT_THAT(Heard(), ElementsAre("count", "info"));
  EXPECT_THAT(district->Scenes(), ElementsAre(&first));
}

TEST_F(OneDistrict, ANewDispatcherReplacesTheOld) {
  const auto old = std::make_shared<Dispatcher>(), fresh = std::make_shared<Dispatcher>();
  old->AssignToArea(*district);
  Note(district->DispatcherChanged, "changed");
  Note(District::DispatcherChangedStatic, "any");
  // The district's own event is heard twice in one takeover, the static one once.
  fresh->AssignToArea(*district);
  EXPECT_THAT(Heard(), ElementsAre("changed", "changed", "any"));
  EXPECT_THAT(old->DistrictsId, IsEmpty());
}

TEST_F(OneDistrict, TheDaughtersSchoolIsKeptWhereItStillExists) {
  auto& choice = game.Level().campaignData;
  const auto school = [&] { return Addresses(Build().GetPoisOfType(PoiType::DAUGHTER_SCHOOL)); };
  EXPECT_EQ(choice.daughterSchoolDistrict, 0);
  EXPECT_EQ(choice.daughterSchoolPoi, 0);
  choice.daughterSchoolPoi = 1;
  EXPECT_THAT(school(), ElementsAre("east"));
  // With two schools, 2 is one past the last index and -1 lies below the first; both fall back to
  // 0.
  for (const int outside : {2, -1}) {
    choice.daughterSchoolDistrict = choice.daughterSchoolPoi = outside;
    EXPECT_THAT(school(), ElementsAre("west"));
    EXPECT_EQ(choice.daughterSchoolDistrict, 0);
  }
  EXPECT_TRUE(model->city->GetPoiOfType(PoiType::DAUGHTER_SCHOOL));
}

}  // namespace
}  // namespace corvantis
