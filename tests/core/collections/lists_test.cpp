/*
 * Checks the small containers and list helpers with values that can be followed by hand. Most
 * tests change a container step by step, so a later expectation depends on the steps before it.
 * Besides the usual results they fix what happens at the edges: indices out of range, empty lists,
 * missing keys, a full queue and a list that shrinks while it is being walked.
 */
#include "core/collections/lists.h"

#include <gmock/gmock.h>

#include <functional>
#include <map>
#include <stdexcept>
#include <string>

#include "core/collections/array2d.h"
#include "core/collections/comparisons.h"
#include "core/collections/fixedsizequeue.h"
#include "core/collections/reverseenumerator.h"
#include "core/collections/simplepool.h"
#include "core/collections/tuple.h"
#include "core/collections/unionfindnode.h"
#include "engine/base/ignorecase.h"
#include "support/logrecord.h"

namespace corvantis {
namespace {

using testing::ElementsAre;

TEST(Lists, MoveCountsInTheListWithoutTheElement) {
  LogRecord log;
  std::vector<std::string> list{"a", "b", "c", "d"};
  // The new index counts after the element is taken out: without a the list is b, c, d, and
  // position 2 lies between c and d.
  Move(list, 0, 2);
  EXPECT_THAT(list, ElementsAre("b", "c", "a", "d"));
  Move(list, 3, 0);
  EXPECT_THAT(list, ElementsAre("d", "b", "c", "a"));
  // Both indices are wrong here but only the new one is reported, so it is checked first. A
  // refused move leaves the list as it was.
  Move(list, -1, 4);
  Move(list, 4, 3);
  EXPECT_THAT(list, ElementsAre("d", "b", "c", "a"));
  EXPECT_THAT(log.lines, ElementsAre("New index is out of bounds", "Old index is out of bounds"));
}

TEST(Lists, OnlyWhatIsMissingIsAddedAndOnlyTheFirstRemoved) {
  std::vector<std::string> list{"b"};
  // Additions are also checked against each other: the first a goes in, so the second finds it
  // there.
  AddDistinctRange(list, std::vector<std::string>{"a", "b", "a"});
  EXPECT_THAT(list, ElementsAre("b", "a"));
  list.push_back("b");
  SafeRemove(list, std::string("b"));
  SafeRemove(list, std::string("c"));
  EXPECT_THAT(list, ElementsAre("a", "b"));
}

TEST(Lists, NextElementGoesRound) {
  std::vector<int> list{10, 11, 12};
  // The index is changed by the call. From 2 it wraps to 0, and -1 serves as a start before the
  // first element.
  for (auto [index, next] : {std::pair{0, 1}, {2, 0}, {-1, 0}}) {
    EXPECT_EQ(NextElement(list, index), list[next]);
    EXPECT_EQ(index, next);
  }
  list.clear();
  int index = 0;
  EXPECT_THROW(NextElement(list, index), std::out_of_range);
}

TEST(Lists, TheirEndComesFirstWhateverIsRemovedMeanwhile) {
  std::vector<int> list{1, 2, 3, 4, 5}, given;
  for (const int element : ReverseEnumerator(list)) {
    given.push_back(element);
    // Cutting the list to two elements while 4 is being handled removes 3 before its turn. The
    // walk goes on from the new end with 2 and then 1.
    if (element == 4)
      list.resize(2);
    else
      SafeRemove(list, element);
  }
  EXPECT_THAT(given, ElementsAre(5, 4, 2, 1));
  EXPECT_TRUE(list.empty());
}

TEST(Array2D, RowsBecomeTheSecondIndex) {
  // Rows may differ in length. The longest sets the width, and missing cells hold 0, as at (1, 1).
  // The first index is the column and the second the row.
  Array2D<int> array = ToMultidimensionalTransposedArray<int>({{1, 2, 3}, {4}});
  EXPECT_EQ(array.Width(), 3);
  EXPECT_EQ(array.Height(), 2);
  EXPECT_EQ(array(2, 0), 3);
  EXPECT_EQ(array(0, 1), 4);
  array(2, 1) = 5;
  // Iteration goes along a row before it moves to the next.
  EXPECT_THAT(std::vector<int>(array.begin(), array.end()), ElementsAre(1, 2, 3, 4, 0, 5));
  for (auto [x, y, inside] : {std::tuple{0, 0, true}, {2, 1, true}, {3, 0, false}, {0, 2, false}, {-1, 0, false}})
    EXPECT_EQ(array.InBounds(x, y), inside) << x << ", " << y;
}

TEST(Array2D, TurnsAndBecomesListsAgain) {
  const Array2D<int> array = ToMultidimensionalArray<int>({{1, 2, 3}, {4}});
  EXPECT_EQ(array(0, 2), 3);
  EXPECT_EQ(array.Transpose()(2, 0), 3);
  // The way back gives full rows: the 4 returns with the zeros that filled its row, not as the
  // short list it came from.
  EXPECT_THAT(array.ToJaggedArray(), ElementsAre(ElementsAre(1, 2, 3), ElementsAre(4, 0, 0)));
}

TEST(FixedSizeQueue, KnowsAPingPong) {
  // A loop needs a full queue in which each entry equals the one two places before. ABA is too
  // short for size 4, X has already been pushed out of XABAB, and size 2 has no entries that far
  // apart.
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
  std::string seen;
  // The search runs from newest to oldest. The predicate notes what it sees and would accept only
  // A, which the fourth entry has pushed out, so it gets D, C, B and the result is null.
  EXPECT_EQ(queue.FirstOrDefault([&](char order) { return seen += order, order == 'A'; }), nullptr);
  EXPECT_EQ(seen, "DCB");
  EXPECT_EQ(*queue.FirstOrDefault([](char order) { return order < 'D'; }), 'C');
  EXPECT_EQ(*queue.First(), 'D');
  queue.Clear();
  EXPECT_EQ(queue.First(), nullptr);
}

TEST(Lists, FindTextsWhateverTheirCase) {
  const std::vector<std::string> names{"Police", "fire", "FIRE"};
  // The first match wins even when a later one has the exact case: fire at 1 goes before FIRE at
  // 2.
  EXPECT_EQ(IndexOfString(names, "FIRE"), 1);
  EXPECT_EQ(IndexOfString(names, "police"), 0);
  EXPECT_EQ(IndexOfString(names, "pol"), -1);
  EXPECT_TRUE(ContainsString(names, "police"));
  EXPECT_FALSE(ContainsString(names, "pol"));
}

TEST(Comparisons, TheCallerSaysWhatIsEqual) {
  using engine::EqualIgnoringCase;
  EXPECT_TRUE(Contains("Fire Station", "station", EqualIgnoringCase));
  EXPECT_FALSE(Contains("Fire Station", "station", std::equal_to()));
  EXPECT_TRUE(Contains("", "", EqualIgnoringCase));
  EXPECT_FALSE(Contains("", "a", EqualIgnoringCase));
  const std::map<std::string, int> table{{"FIRE", 1}, {"fire", 2}};
  // Both keys match without case. The map keeps capitals before small letters, so FIRE is met
  // first and gives 1.
  EXPECT_EQ(TryToGetValue(table, "Fire", EqualIgnoringCase), 1);
  EXPECT_EQ(TryToGetValue(table, "fire", std::equal_to()), 2);
  // A missing key gives 0, which a caller cannot tell from a stored 0.
  EXPECT_EQ(TryToGetValue(table, "water", EqualIgnoringCase), 0);
}

TEST(SimplePool, ClearsWhatComesBackAndHandsOutTheLastFirst) {
  SimplePool<std::vector<int>> pool([](std::vector<int>& list) { list.resize(1); });
  // An empty pool makes a new object and does not run the cleaning function on it, or this list
  // would have one element.
  EXPECT_TRUE(pool.GetObject().empty());
  pool.ReturnObject({1, 2});
  pool.ReturnObject({3, 4});
  // The last list returned comes out first, cut to one element by the cleaning function.
  EXPECT_THAT(pool.GetObject(), ElementsAre(3));
  EXPECT_THAT(pool.GetObject(), ElementsAre(1));
  EXPECT_TRUE(pool.GetObject().empty());
}

TEST(Tuple, IsItsValues) {
  using Text = std::optional<std::string>;
  const Tuple<int, int> pair(3, 4);
  EXPECT_EQ(pair.x() * 10 + pair.y(), 34);
  EXPECT_EQ(pair.ToString(), "Tuple(3, 4)");
  // The hash starts at 17 and for each value multiplies by 23 and adds the value's own hash: (17 *
  // 23 + 3) * 23 + 4 = 9066.
  EXPECT_EQ(pair.GetHashCode(), 9066);
  EXPECT_EQ(pair, Tuple(3, 4));
  EXPECT_NE(pair, Tuple(4, 3));
  EXPECT_EQ(pair.Unpack(std::minus()), -1);

  const Tuple<Text, bool> absent(std::nullopt, true);
  // An absent text adds 0 and true adds 1: (17 * 23 + 0) * 23 + 1 = 8994.
  EXPECT_EQ(absent.GetHashCode(), 8994);
  EXPECT_EQ(absent.ToString(), "Tuple(, True)");
  EXPECT_EQ(absent, absent);
  // An absent text and an empty one are different values, whichever side they stand on.
  EXPECT_NE(absent, (Tuple<Text, bool>("", true)));
  EXPECT_NE((Tuple<Text, bool>("", true)), absent);

  const Tuple<int, int, int, int> four(1, 2, 3, 4);
  EXPECT_EQ(four.Item3() * 10 + four.Item4(), 34);
  EXPECT_EQ(four.GetHashCode(), (((17 * 23 + 1) * 23 + 2) * 23 + 3) * 23 + 4);
}

TEST(UnionFind, JoinsWeightsUnderTheHigherTree) {
  UnionFindNode a(2), b(3), c(4), d(8);
  // True means that two trees were joined; asking again, from either side, gives false. At equal
  // height the caller becomes the root, though b is the heavier.
  EXPECT_TRUE(a.Union(b));
  EXPECT_FALSE(b.Union(a));
  EXPECT_EQ(&b.Find(), &a);
  EXPECT_EQ(a.Weight(), 5);
  // Here the caller does not become the root: c stands alone, and the tree under a is higher. The
  // weights add up at the root, 2 + 3 + 4 = 9.
  EXPECT_TRUE(c.Union(b));
  EXPECT_EQ(&c.Find(), &a);
  EXPECT_EQ(a.Weight(), 9);
  EXPECT_TRUE(c.IsUnionedWith(b));
  EXPECT_FALSE(d.IsUnionedWith(a));
}

}  // namespace
}  // namespace corvantis
