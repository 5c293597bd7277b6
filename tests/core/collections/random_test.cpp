/*
 * Checks random picks, shuffles and weighted choice. Where a ScriptedChance is in place the draws
 * come from its list, so the expected element can be worked out from the fractions. The plain
 * shuffle test uses real draws and counts the outcomes instead. Requests that can't be met throw,
 * and the tests then look at what is left in the collection or the log.
 */
#include "core/collections/random.h"

#include <gmock/gmock.h>

#include <map>
#include <memory>
#include <stdexcept>
#include <string>

#include "core/collections/shufflebydistance.h"
#include "core/collections/weightedset.h"
#include "engine/base/math.h"
#include "support/logrecord.h"
#include "support/scriptedchance.h"

namespace corvantis {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

TEST(Random, ElementsComeFromEveryPlace) {
  std::vector<std::string> list{"a", "b", "c"};
  const std::map<int, float> table{{4, 0.5f}, {5, 1.5f}};
  // Of three elements 0 picks the first, 0.5 the middle and 1 the last, so a draw of exactly 1
  // must stay inside the list. The last two draws serve the table.
  ScriptedChance chance({0, 0.5, 1, 0, 1});
  EXPECT_EQ(RandomElement(list), "a");
  // The pick is a reference into the list, so this changes list[1].
  RandomElement(list) = "changed";
  EXPECT_EQ(RandomElement(list), "c");
  EXPECT_EQ(list[1], "changed");
  EXPECT_EQ(RandomElementOrDefault(table).first, 4);
  EXPECT_EQ(RandomElementOrDefault(table).first, 5);
}

TEST(Random, EmptyCollectionsFailUnlessADefaultIsAskedFor) {
  std::vector<int> empty;
  EXPECT_THROW(RandomElement(empty), std::out_of_range);
  EXPECT_THROW(DrawRandomElement(empty), std::out_of_range);
  EXPECT_EQ(RandomElementOrDefault(empty), 0);
}

TEST(Random, DrawnElementsAreDistinct) {
  LogRecord log;
  std::vector<int> list{1, 2, 3, 4};
  {
    // The first three draws act on what is left: 1 from {1, 2, 3, 4}, 2 from {2, 3, 4} and 4 from
    // {3, 4}. RandomElements leaves the list whole, so 0.6 then falls on the third of four
    // elements, which DrawRandomElement removes.
    ScriptedChance chance({0, 0, 1, 0.6});
    EXPECT_THAT(RandomElements(list, 3), ElementsAre(1, 2, 4));
    EXPECT_EQ(DrawRandomElement(list), 3);
    EXPECT_THAT(list, ElementsAre(1, 2, 4));
  }
  EXPECT_TRUE(RandomElements(list, -1).empty());
  EXPECT_TRUE(log.lines.empty());
  EXPECT_THROW(RandomElements(list, 4), std::out_of_range);
  EXPECT_THAT(log.lines, ElementsAre("List size can't be smaller than amount of random objects'"));
}

TEST(Random, ShufflingReachesEveryOrder) {
  std::map<std::vector<int>, int> orders;
  // Six orders in 6000 shuffles average 1000 each with a standard deviation near 29, so a
  // tolerance of 200 hardly ever fails by chance.
  for (int i = 0; i < 6000; ++i) {
    std::vector<int> list{1, 2, 3};
    Shuffle(list);
    ++orders[list];
  }
  EXPECT_EQ(orders.size(), 6u);
  for (const auto& [order, count] : orders) EXPECT_NEAR(count, 1000, 200);
}

struct Place {
  float x;
  engine::Vector3 GetPoint() const { return {x, 0, 0}; }
};

TEST(Random, ShuffleByDistancePutsTheFarthestNext) {
  const auto shuffled = [](std::vector<float> positions) {
    std::vector<std::shared_ptr<Place>> places;
    for (const float x : positions) places.push_back(std::make_shared<Place>(Place{x}));
    ShuffleByDistance(places);
    for (size_t i = 0; i < places.size(); ++i) positions[i] = places[i]->x;
    return positions;
  };
  // The first place stays first. After 0 and 10 comes 2, although 1 lies farther from 10, so the
  // last place alone does not decide: 2 is farther than 1 from its nearest placed neighbour.
  EXPECT_THAT(shuffled({0, 1, 2, 10}), ElementsAre(0, 10, 2, 1));
  EXPECT_THAT(shuffled({0, 1, 5}), ElementsAre(0, 5, 1));
  // Both lie 3 away from 0, so the earlier one goes first.
  EXPECT_THAT(shuffled({0, -3, 3}), ElementsAre(0, -3, 3));
  EXPECT_THAT(shuffled({4}), ElementsAre(4));
  EXPECT_TRUE(shuffled({}).empty());

  const auto twice = std::make_shared<Place>(Place{1});
  std::vector<std::shared_ptr<Place>> places{twice, twice, twice, twice};
  ShuffleByDistance(places);
  EXPECT_EQ(places.size(), 4u);
}

struct Weighted {
  std::string name;
  float weight = 0;
};
const auto WEIGHT = [](const Weighted& element) { return element.weight; };

TEST(WeightedSet, ChoosesByPartialSums) {
  const WeightedSet<Weighted> set(std::vector<Weighted>{{"a", 1}, {"never", 0}, {"b", 3}}, WEIGHT);
  // The partial sums are 1, 1 and 4, and the bias is scaled by 4. So 0.2 gives 0.8 and lands in
  // "a", while 0.25 gives exactly 1 and already belongs to "b". A weight of 0 leaves no room to
  // land in, and biases of -1 and 1 go to the ends.
  for (const auto& [bias, name] : {std::pair{-1.0f, "a"}, {0, "a"}, {0.2f, "a"}, {0.25f, "b"}, {0.9f, "b"}, {1, "b"}})
    EXPECT_EQ(set.RandomElementByBias(bias).name, name) << bias;
  const ScriptedChance chance({1, 1, 0.5});
  EXPECT_EQ(set.RandomElement().name, "b");
  EXPECT_EQ(chance.Left(), 0u) << "draws of exactly 1 are repeated";
}

TEST(WeightedSet, WithoutWeightsAllAreEqual) {
  WeightedSet<Weighted> set(WEIGHT);
  EXPECT_EQ(set.RandomElement().name, "");
  set.Add({"a", 0});
  set.Add({"b", 0});
  // Without weights a pick takes two draws and the second decides: 0.9 gives "b", 0.1 gives "a".
  const ScriptedChance chance({0.3, 0.9, 0.3, 0.1});
  EXPECT_EQ(set.RandomElement().name, "b");
  EXPECT_EQ(set.RandomElement().name, "a");
}

TEST(WeightedSet, RefusedElementsLeaveItUnchanged) {
  WeightedSet<Weighted> set(std::vector<Weighted>{{"a", 1}}, WEIGHT);
  EXPECT_THROW(set.Add({"b", -1}), std::invalid_argument);
  EXPECT_EQ(set.Count(), 1);
  EXPECT_EQ(set.RandomElementByBias(0.99f).name, "a");
  // AddRange is not all or nothing: "c" stays, "d" throws and "e" is not reached.
  EXPECT_THROW(set.AddRange(std::vector<Weighted>{{"c", 2}, {"d", -1}, {"e", 4}}), std::invalid_argument);
  EXPECT_EQ(set.Elements().back().name, "c");
}

}  // namespace
}  // namespace corvantis
