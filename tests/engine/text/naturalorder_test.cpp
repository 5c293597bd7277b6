/*
 * Walks a list that is already in the expected order and asks about each neighbouring pair both
 * ways, so an answer that ignores the arguments' order fails too.
 */
#include "engine/text/naturalorder.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(NaturalOrder, NamesAreListedByTheirNumbersAndLetters) {
  const char* names[] = {"", "Äsche 3", "Barsch", "squad 1", "Squad 2", "Squad 10", "Squad 11"};
  for (size_t i = 1; i < std::size(names); ++i) {
    EXPECT_TRUE(IsListedBefore(names[i - 1], names[i])) << names[i];
    EXPECT_FALSE(IsListedBefore(names[i], names[i - 1])) << names[i];
  }
}

}  // namespace
}  // namespace engine
