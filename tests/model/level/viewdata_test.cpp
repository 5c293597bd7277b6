/*
 * Changes the map's filter and selection through ViewData's shared state and checks what is
 * remembered.
 */
#include "support/management.h"
#include "support/smallcity.h"

namespace {

using namespace corvantis;
using namespace testing;
using TheView = Management;

TEST_F(TheView, RemembersTheFilterFromBeforeTheDispatchers) {
  ViewData::ChangeFilter(true, ObjectType::FIRE);
  ViewData::ChangeFilter(false, ObjectType::POLICE);
  ViewData::ChangeFilter(false, ObjectType::DISPATCHER);
  ViewData::Refilter(false);
  EXPECT_EQ(ViewData::FilterModeBeforeDispatchers(), ObjectType::POLICE);
  // Only the change made with true counts here, so FIRE outlasts the two that follow.
  EXPECT_EQ(ViewData::FilterModeWithFilterSquad(), ObjectType::FIRE);
  // Three changes and one Refilter make four notices.
  EXPECT_THAT(Heard(), SizeIs(4));
}

TEST_F(TheView, KeepsItsFilterOnlyForADistrictClickedOnTheMap) {
  auto city = SmallCity({1});
  ViewData::ChangeFilter(true, ObjectType::FIRE);
  ViewData::SelectDistrict(city->districts[0].get(), true);
  EXPECT_EQ(ViewData::CurrentFilterMode(), ObjectType::FIRE);
  ViewData::SelectDistrict(city->districts[0].get(), false);
  EXPECT_EQ(ViewData::FilterModeWithFilterSquad(), ObjectType::NONE);
  city.reset();
  // Destroying the city must clear the selection, or it would point to a district that is gone.
  EXPECT_EQ(ViewData::SelectedDistrict(), nullptr);
}

}  // namespace
