/*
 * Checks how districts are picked for a game: which clicks are accepted, how the picks are judged
 * and what goes when one is let go. CityOfSquares turns a table of squares into district data, and
 * STREET is the row of five that several tests share. Each choice gets its terms first and is then
 * clicked by index, and the answer to a click depends on the clicks before it.
 */
#include "city/choice/districtchoice.h"

#include <gmock/gmock.h>

#include <climits>

#include "map/data/osmpolygon.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"

namespace corvantis {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Answer = DistrictChoice::Answer;
using Verdict = DistrictChoice::Verdict;

struct SquareDistrict {
  float x, y;  // in km
  int cost = 3, roads = 1000;
};

// Their ids are their indexes.
std::shared_ptr<DistrictsData> CityOfSquares(const std::vector<SquareDistrict>& squares) {
  const auto city = std::make_shared<DistrictsData>();
  for (const SquareDistrict& square : squares) {
    const auto outline = std::make_shared<OsmPolygon>();
    // Outlines are in metres, so the square at 1 spans 1000 to 2000 and shares an edge with the
    // one at 0.
    const float x = square.x * 1000, y = square.y * 1000;
    outline->x = {x, x + 1000, x + 1000, x};
    outline->y = {y, y, y + 1000, y + 1000};
    DistrictBounds& district = *city->areas.emplace_back(std::make_shared<DistrictBounds>());
    district.id = std::ssize(city->areas) - 1;
    district.bounds = {outline};
    district.roads = square.roads;
    district.SetCareerPoints(square.cost);
  }
  return city;
}

const std::vector<SquareDistrict> STREET = {{0, 0}, {1, 0}, {2, 0, 2, 100}, {3, 0, 4}, {4, 0, 9}};

TEST(DistrictChoice, IslandsAreLinkedToTheNearestDistrict) {
  // Index 3 touches nothing and is tied to index 1, which ends at 2 km; the pair at 20 and 21 is
  // tied to index 3, which ends at 6. Links go both ways and are listed after the touching
  // neighbours.
  const auto city = CityOfSquares({{0, 0}, {1, 0}, {20, 0}, {5, 0}, {21, 0}});
  EXPECT_THAT(FindNeighbours(city->areas),
              ElementsAre(ElementsAre(1), ElementsAre(0, 3), ElementsAre(4, 3), ElementsAre(1, 2), ElementsAre(2)));
}

TEST(DistrictChoice, GrowsFromALargeDistrictThroughNeighboursWithinThePoints) {
  DistrictChoice choice(CityOfSquares(STREET), {.points = 12, .minToSpend = 9});
  EXPECT_EQ(choice.Judge(), Verdict::NOTHING_CHOSEN);
  EXPECT_EQ(choice.Click(2), Answer::TOO_SMALL);
  EXPECT_EQ(choice.Click(1), Answer::CHANGED);
  EXPECT_EQ(choice.Click(3), Answer::NOT_CONNECTED);
  choice.Click(2);
  choice.Click(0);
  EXPECT_EQ(choice.Judge(), Verdict::SPEND_MORE) << "8 of 9";
  // District 3 costs 4, which brings the 8 points to the full 12.
  choice.Click(3);
  EXPECT_EQ(choice.Judge(), Verdict::OK);
  EXPECT_EQ(choice.Click(4), Answer::TOO_EXPENSIVE);
  EXPECT_THAT(choice.Chosen(), ElementsAre(1, 2, 0, 3));
  EXPECT_EQ(choice.StartingData()->areas.front()->id, 1);
  // District 4 is the one neighbour left, so both numbers are its cost of 9.
  EXPECT_EQ(choice.NeighbourCosts(), std::pair(9, 9));
}

TEST(DistrictChoice, LettingGoOfOneLetsGoOfAllThatHungOnIt) {
  DistrictChoice choice(CityOfSquares(STREET), {.points = 100});
  for (const size_t district : {1, 2, 3, 4, 0}) choice.Click(district);
  EXPECT_EQ(choice.NeighbourCosts().first, INT_MAX);
  // District 3 hung on 2 and 4 on 3, so both go too, while 0 still touches 1.
  choice.Click(2);
  EXPECT_THAT(choice.Chosen(), ElementsAre(1, 0));
  EXPECT_EQ(choice.StateOf(2), DistrictTagState::Enabled);
  EXPECT_EQ(choice.StateOf(3), DistrictTagState::Disabled);
  choice.Click(1);
  EXPECT_THAT(choice.Chosen(), IsEmpty());
}

TEST(DistrictChoice, GivenDistrictsAreFreeAndStay) {
  DistrictChoice choice(CityOfSquares(STREET), {.points = 5});
  // There is no district 77, so it is dropped from the list without harm to the others.
  choice.Give({0, 77, 4});
  EXPECT_EQ(choice.Click(0), Answer::IGNORED);
  choice.Click(3);
  // The second click lets go of 3 and frees its 4 points; with them still spent, the 3 for
  // district 1 would exceed 5.
  choice.Click(3);
  choice.Click(1);
  EXPECT_THAT(choice.Chosen(), ElementsAre(0, 4, 1));
  EXPECT_EQ(choice.CostInCareerPoints(), 3);

  choice.SetTerms({.points = 99, .isGiven = true});
  EXPECT_EQ(choice.Click(1), Answer::IGNORED);
  EXPECT_EQ(choice.Judge(), Verdict::OK);
}

TEST(DistrictChoice, NobodyIsAskedToSpendWhatCannotBeSpent) {
  DistrictChoice small(CityOfSquares({{0, 0, 2, 10}, {1, 0, 2, 10}}), {.points = 45, .minToSpend = 25});
  EXPECT_EQ(small.Click(0), Answer::CHANGED) << "no district is large, so any may be the first";
  // Both are now taken for 4 points and nothing is left to buy, so the 25 aren't insisted on.
  small.Click(1);
  EXPECT_EQ(small.Judge(), Verdict::OK);

  // Room for 1,748 roads.
  DistrictChoice tight(CityOfSquares(STREET), {.points = 45, .minToSpend = 25, .memoryMB = 50});
  tight.Click(0);
  EXPECT_EQ(tight.Judge(), Verdict::SPEND_MORE);
  // Two districts make 2000 roads, more than fit, so spending further is no longer asked.
  tight.Click(1);
  EXPECT_TRUE(tight.IsTooMuchForMemory());
  EXPECT_EQ(tight.Judge(), Verdict::OK);
  tight.Click(1);
  EXPECT_EQ(tight.Judge(), Verdict::SPEND_MORE);
}

}  // namespace
}  // namespace corvantis
