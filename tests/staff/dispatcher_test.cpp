#include "staff/dispatcher.h"

#include "level/duty.h"
#include "level/economy/account.h"
#include "level/stats/statistics.h"
#include "support/management.h"
#include "support/scriptedchance.h"
#include "support/smallcity.h"

namespace {

using namespace corvantis;
using namespace LevelDataHelper;
using namespace testing;

class Dispatchers : public Management {
 protected:
  Dispatchers() { Game().cityArea = SmallCity({1, 1, 1}); }
  static District& Area(int id) { return *Game().cityArea->GetDistrictById(id); }

  const std::shared_ptr<Dispatcher> anna = Dispatcher::RandomDispatcher(), ben = Dispatcher::RandomDispatcher();
};

TEST_F(Dispatchers, PaceSetsTheSalary) {
  const ScriptedChance chance({0, 0, 0.3, 0.999, 0.999, 0});
  for (const auto& expected : {std::pair(2, 2300), {3, 3090}, {5, 4250}}) {
    const Dispatcher dispatcher;
    EXPECT_EQ(std::pair(dispatcher.ActionsPerMinute, dispatcher.GetSalary()), expected);
  }
}

TEST_F(Dispatchers, AreHiredIntoADistrict) {
  Level().buyableMembers = {anna};
  Assign(anna, Area(2), true);
  EXPECT_THAT(Heard(), ElementsAre("money", "offers", "staff shop", "reserve", "dispatcher"));
  EXPECT_EQ(Level().money, 45000);
  EXPECT_THAT(Level().dispatchers, ElementsAre(anna));
  EXPECT_THAT(Level().buyableMembers, IsEmpty());
  EXPECT_EQ(Area(2).GetDispatcher(), anna);
  EXPECT_EQ(ActiveStatistics().boughtDispatchers, 1);
}

TEST_F(Dispatchers, WhoLosesTheLastDistrictIsStillPaidForTheDutyThatRuns) {
  anna->AssignToArea(Area(1));
  anna->AssignToArea(Area(2));
  anna->AssignToArea(Area(2));
  ben->AssignToArea(Area(1));
  EXPECT_THAT(anna->DistrictsId, ElementsAre(2));
  EXPECT_EQ(std::pair(anna->OrderInList, ben->OrderInList), std::pair(1, 2));

  ben->AssignToArea(Area(2));
  EXPECT_THAT(anna->Districts(), IsEmpty());
  EXPECT_EQ(anna->OrderInList, 0);
  EXPECT_THAT(Game().dispatchersManager.Dispatchers(), ElementsAre(ben));
  EXPECT_EQ(GetCosts(), ben->GetSalary());

  Game().gameMode = GameMode::DUTY;
  for (const int area : {1, 2}) anna->AssignToArea(Area(area));
  EXPECT_EQ(GetCostsOfSquadsInField(), anna->GetSalary() + ben->GetSalary());
  Game().DutyStarted();
  EXPECT_EQ(GetCosts(), anna->GetSalary());
}

TEST_F(Dispatchers, TakeUpTheirDistrictsInACityThatWasBuiltAgain) {
  anna->OrderInList = 4;
  anna->AssignToArea(Area(3));
  Game().cityArea = SmallCity({1, 1, 1, 1});
  anna->CheckIfShouldBeAssigned(*Game().cityArea);
  EXPECT_EQ(Area(3).GetDispatcher(), anna);
  EXPECT_THAT(anna->Districts(), SizeIs(1));
  ben->AssignToArea(Area(4));
  EXPECT_EQ(std::pair(anna->OrderInList, ben->OrderInList), std::pair(4, 5));
}

}  // namespace
