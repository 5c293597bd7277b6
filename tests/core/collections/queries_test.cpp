/*
 * Checks the helpers that pick the largest, smallest, first or matching element of a vector or a
 * view. An empty source gives an empty optional, a search without a match gives -1, and among
 * equals the earliest element wins. Counters inside the lambdas show how often the helpers call
 * them.
 */
#include "core/collections/queries.h"

#include <gtest/gtest.h>

#include <limits>
#include <memory>
#include <ranges>
#include <string>
#include <vector>

namespace corvantis {
namespace {

TEST(Queries, TheFirstOfEqualKeysWins) {
  const std::vector<std::pair<std::string, int>> entries{{"a", 3}, {"b", 7}, {"c", 7}, {"d", 1}, {"e", 1}};
  EXPECT_EQ(AnyMaxBy(entries, &std::pair<std::string, int>::second)->first, "b");
  EXPECT_EQ(AnyMinBy(entries, &std::pair<std::string, int>::second)->first, "d");
  EXPECT_FALSE(AnyMaxBy(std::vector<int>(), std::identity()));
  EXPECT_EQ(AnyMinBy(std::vector<std::shared_ptr<int>>(), std::identity()).value_or(nullptr), nullptr);
}

TEST(Queries, EachKeyIsAskedForOnce) {
  int asked = 0;
  const auto odd = std::views::filter([](int i) { return i % 2 == 1; });
  // The view yields 1, 3 and 5, which get the keys 0, 1 and 2, so 5 wins. Asking for a key twice
  // would push the count above 3.
  EXPECT_EQ(AnyMaxBy(std::views::iota(1, 6) | odd, [&](int) { return asked++; }), 5);
  EXPECT_EQ(asked, 3);
}

TEST(Queries, NotANumberComesBeforeEveryNumber) {
  const float nan = std::numeric_limits<float>::quiet_NaN();
  const std::vector<float> keys{nan, 2, nan, 3, 1};
  const auto key = [&](int index) { return keys[index]; };
  // The maximum passes over both NaNs to the 3 at index 3. The minimum is a NaN, and the first one
  // in the range: index 2 when starting at 1, index 0 when starting at 0.
  EXPECT_EQ(AnyMaxBy(std::views::iota(0, 5), key), 3);
  EXPECT_EQ(AnyMinBy(std::views::iota(1, 5), key), 2);
  EXPECT_EQ(AnyMinBy(std::views::iota(0, 5), key), 0);
}

TEST(Queries, AnEmptySourceHasNeitherALargestNorAFirst) {
  const std::vector<int> votes{5, 9, 9}, none;
  EXPECT_EQ(AnyMaxIndex(votes), 1);
  EXPECT_EQ(AnyMaxIndex(none), std::nullopt);
  EXPECT_EQ(FirstOrNullable(votes), 5);
  EXPECT_EQ(FirstOrNullable(votes | std::views::filter([](int i) { return i > 5; })), 9);
  EXPECT_EQ(FirstOrNullable(none), std::nullopt);
}

TEST(Queries, AnyIndexStopsAtTheFirstMatch) {
  const std::vector<int> list{4, 6, 6};
  int asked = 0;
  // The comma operator counts the call before it compares, so 4 and the first 6 make two.
  const auto equals = [&](int wanted) { return [&asked, wanted](int i) { return ++asked, i == wanted; }; };
  EXPECT_EQ(AnyIndex(list, equals(6)), 1);
  EXPECT_EQ(asked, 2);
  EXPECT_EQ(AnyIndex(list, equals(5)), -1);
}

}  // namespace
}  // namespace corvantis
