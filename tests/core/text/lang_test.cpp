#include "core/text/lang.h"

#include <gtest/gtest.h>

namespace corvantis {
namespace {

TEST(Lang, FirstStartTakesTheMachinesLanguageWhereTheGameHasIt) {
  EXPECT_EQ(Lang::SysLangToIsoCode("de"), "de-DE");
  EXPECT_EQ(Lang::SysLangToIsoCode("ko"), "ko-KO");
  EXPECT_EQ(Lang::SysLangToIsoCode("it"), "en-US");
  EXPECT_EQ(Lang::SysLangToIsoCode(""), "en-US");
}

}  // namespace
}  // namespace corvantis
