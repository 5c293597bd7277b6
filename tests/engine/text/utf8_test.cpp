/*
 * Checks that lengths and cuts count code points instead of bytes, that case changes may lengthen
 * a text, and that broken input becomes replacement characters.
 */
#include "engine/text/utf8.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Utf8, CountsAndCutsAtCodePoints) {
  EXPECT_EQ(Length("Löschzug 火"), 10u);
  EXPECT_EQ(Truncate("Löschzug", 2), "Lö");
  EXPECT_EQ(Truncate("火", 5), "火");
  EXPECT_EQ(Truncate("火", 0), "");
}

TEST(Utf8, ChangesCaseInEveryScript) {
  EXPECT_EQ(ToUpper("straße żółć жук"), "STRASSE ŻÓŁĆ ЖУК");
  EXPECT_EQ(ToLower("INJURED_Łódź"), "injured_łódź");
}

TEST(Utf8, ReadsBrokenBytesAsReplacements) {
  // The bracket after the unfinished \xC3 survives, and the two bytes of a cut off sequence give
  // one replacement together.
  const std::string_view broken = "a\xC3(\xF0\x9F";
  std::string repaired;
  for (size_t position = 0; position < broken.size();) AppendCodePoint(repaired, NextCodePoint(broken, position));
  EXPECT_EQ(repaired, "a\uFFFD(\uFFFD");
  std::string text;
  // Half of a surrogate pair has no form in UTF-8.
  AppendCodePoint(text, 0xD800);
  EXPECT_EQ(text, "\uFFFD");
}

}  // namespace
}  // namespace engine
