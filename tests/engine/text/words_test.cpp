/*
 * White space goes even from within a piece, while empty pieces stay, so an empty text still gives
 * one piece.
 */
#include "engine/text/words.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

using testing::ElementsAre;

TEST(Words, PiecesWithoutAnyWhiteSpace) {
  EXPECT_THAT(RemoveWhitespaceAndSeparateStrings(" 1,\t2\u00A0 , *\n", ','), ElementsAre("1", "2", "*"));
  EXPECT_THAT(RemoveWhitespaceAndSeparateStrings("ä b,,", ','), ElementsAre("äb", "", ""));
  EXPECT_THAT(RemoveWhitespaceAndSeparateStrings("", ','), ElementsAre(""));
}

}  // namespace
}  // namespace engine
