/*
 * Tests the filter and the chosen district that ViewData keeps for the views. Both are set through
 * static calls and interact: choosing a district can reset the filter, depending on where it was
 * chosen.
 */
#include "ui/state/viewdata.h"

#include <gtest/gtest.h>

#include "support/runninglevel.h"
#include "support/smallcity.h"

namespace {

using namespace corvantis;
using namespace testing;

class TheView : public Test, public RunningLevel {
 protected:
  // The state is static and would outlast the test, so it is cleared for the next one.
  ~TheView() override { ViewData::Clear(); }
};

TEST_F(TheView, RemembersTheFilterFromBeforeTheDispatchers) {
  ViewData::ChangeFilter(true, ObjectType::FIRE);
  ViewData::ChangeFilter(false, ObjectType::POLICE);
  ViewData::ChangeFilter(false, ObjectType::DISPATCHER);
  // The repeated call must not store DISPATCHER as the mode before itself, so POLICE is still
  // remembered. FIRE, set with true, is kept apart from both.
  ViewData::ChangeFilter(false, ObjectType::DISPATCHER);
  EXPECT_EQ(ViewData::FilterModeBeforeDispatchers(), ObjectType::POLICE);
  EXPECT_EQ(ViewData::FilterModeWithFilterSquad(), ObjectType::FIRE);
}

TEST_F(TheView, KeepsItsFilterOnlyForADistrictClickedOnTheMap) {
  auto city = SmallCity({1});
  ViewData::ChangeFilter(true, ObjectType::FIRE);
  ViewData::SelectDistrict(city->districts[0].get(), true);
  EXPECT_EQ(ViewData::CurrentFilterMode(), ObjectType::FIRE);
  ViewData::SelectDistrict(city->districts[0].get(), false);
  EXPECT_EQ(ViewData::FilterModeWithFilterSquad(), ObjectType::NONE);
  // The district goes with its city, so the selection must be empty afterwards and not point to a
  // destroyed object.
  city.reset();
  EXPECT_EQ(ViewData::SelectedDistrict(), nullptr);
}

}  // namespace
