#include "core/collections/pseudorandom.h"

#include <gtest/gtest.h>

#include <utility>

namespace corvantis {
namespace {

TEST(PseudoRandom, SeedsLeadToAStateInsideTheRange) {
  // The first number tells the state: it is state * 16807 modulo 2^31 - 1.
  for (auto [seed, state] : {std::pair<int64_t, int64_t>{1, 1},
                             {0, 2147483646},
                             {-1, 2147483645},
                             {2147483647, 2147483646},
                             {2147483648, 1},
                             {-2147483648, 2147483645},
                             {-2147483646, 1}})
    EXPECT_EQ(PseudoRandom(seed).next(), state * 16807 % 2147483647) << seed;
}

TEST(PseudoRandom, AStreamDrawsFromItsGenerator) {
  PseudoRandom random(1), same(1);
  const auto stream = random.asFloatStream();
  for (int i = 0; i < 3; ++i) {
    EXPECT_EQ(stream(), same.nextFloat());
    EXPECT_EQ(random.next(), same.next());
  }
}

TEST(PseudoRandom, FloatsStayBelowOne) {
  // This seed leads to the highest state, whose fraction would round up to 1.
  PseudoRandom highest(2147483646 * int64_t{1407677000} % 2147483647);
  EXPECT_EQ(PseudoRandom(highest).next(), 2147483646);
  EXPECT_LT(highest.nextFloat(), 1.0f);
}

}  // namespace
}  // namespace corvantis
