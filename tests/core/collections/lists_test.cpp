#include "core/collections/lists.h"

#include <gmock/gmock.h>

#include <stdexcept>
#include <string>

#include "core/collections/array2d.h"
#include "core/collections/fixedsizequeue.h"
#include "core/collections/unionfindnode.h"
#include "support/logrecord.h"

namespace corvantis {
namespace {

using testing::ElementsAre;

TEST(Lists, MoveCountsInTheListWithoutTheElement) {
  LogRecord log;
  std::vector<std::string> list{"a", "b", "c", "d"};
  Move(list, 0, 2);
  EXPECT_THAT(list, ElementsAre("b", "c", "a", "d"));
  Move(list, 3, 0);
  EXPECT_THAT(list, ElementsAre("d", "b", "c", "a"));
  Move(list, -1, 4);
  Move(list, 4, 3);
  EXPECT_THAT(list, ElementsAre("d", "b", "c", "a"));
  EXPECT_THAT(log.lines, ElementsAre("New index is out of bounds", "Old index is out of bounds"));
}

TEST(Lists, OnlyWhatIsMissingIsAddedAndOnlyTheFirstRemoved) {
  std::vector<std::string> list{"b"};
  AddDistinctRange(list, std::vector<std::string>{"a", "b", "a"});
  EXPECT_THAT(list, ElementsAre("b", "a"));
  list.push_back("b");
  SafeRemove(list, std::string("b"));
  SafeRemove(list, std::string("c"));
  EXPECT_THAT(list, ElementsAre("a", "b"));
}

TEST(Lists, NextElementGoesRound) {
  std::vector<int> list{10, 11, 12};
  for (auto [index, next] : {std::pair{0, 1}, {2, 0}, {-1, 0}}) {
    EXPECT_EQ(NextElement(list, index), list[next]);
    EXPECT_EQ(index, next);
  }
  list.clear();
  int index = 0;
  EXPECT_THROW(NextElement(list, index), std::out_of_range);
}

TEST(Array2D, RowsBecomeTheSecondIndex) {
  Array2D<int> array = Array2D<int>::FromRows({{1, 2, 3}, {4}});
  EXPECT_EQ(array.Width(), 3);
  EXPECT_EQ(array.Height(), 2);
  EXPECT_EQ(array(2, 0), 3);
  EXPECT_EQ(array(0, 1), 4);
  array(2, 1) = 5;
  EXPECT_THAT(std::vector<int>(array.begin(), array.end()), ElementsAre(1, 2, 3, 4, 0, 5));
  for (auto [x, y, inside] : {std::tuple{0, 0, true}, {2, 1, true}, {3, 0, false}, {0, 2, false}, {-1, 0, false}})
    EXPECT_EQ(array.InBounds(x, y), inside) << x << ", " << y;
}

TEST(FixedSizeQueue, KnowsAPingPong) {
  for (const auto& [size, history, looped] : {std::tuple<size_t, std::string, bool>{4, "ABAB", true},
                                              {4, "XABAB", true},
                                              {4, "ABAC", false},
                                              {4, "CBAB", false},
                                              {4, "ABA", false},
                                              {3, "AAA", true},
                                              {2, "AA", false}}) {
    FixedSizeQueue<char> queue(size, history[0]);
    for (const char order : history.substr(1)) queue.Enqueue(order);
    EXPECT_EQ(queue.IsLooped(), looped) << history;
  }
  EXPECT_THROW(FixedSizeQueue<char>(0), std::invalid_argument);
}

TEST(FixedSizeQueue, DropsTheOldest) {
  FixedSizeQueue<char> queue(3);
  for (const char order : {'A', 'B', 'C', 'D'}) queue.Enqueue(order);
  EXPECT_THAT(queue.Items(), ElementsAre('D', 'C', 'B'));
}

TEST(Lists, FindTextsWhateverTheirCase) {
  const std::vector<std::string> names{"Police", "fire", "FIRE"};
  EXPECT_EQ(IndexOfString(names, "FIRE"), 1);
  EXPECT_EQ(IndexOfString(names, "police"), 0);
  EXPECT_EQ(IndexOfString(names, "pol"), -1);
}

TEST(UnionFind, JoinsWeightsUnderTheHigherTree) {
  UnionFindNode a(2), b(3), c(4), d(8);
  EXPECT_TRUE(a.Union(b));
  EXPECT_FALSE(b.Union(a));
  EXPECT_EQ(&b.Find(), &a);
  EXPECT_EQ(a.Weight(), 5);
  EXPECT_TRUE(c.Union(b));
  EXPECT_EQ(&c.Find(), &a);
  EXPECT_EQ(a.Weight(), 9);
  EXPECT_TRUE(c.IsUnionedWith(b));
  EXPECT_FALSE(d.IsUnionedWith(a));
}

}  // namespace
}  // namespace corvantis
