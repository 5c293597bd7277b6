#include "core/text/lang.h"

#include <gtest/gtest.h>

#include "core/text/regionandlanguagehelper.h"

namespace corvantis {
namespace {

TEST(Lang, FirstStartTakesTheMachinesLanguageWhereTheGameHasIt) {
  EXPECT_EQ(Lang::SysLangToIsoCode("de"), "de-DE");
  EXPECT_EQ(Lang::SysLangToIsoCode("ko"), "ko-KO");
  EXPECT_EQ(Lang::SysLangToIsoCode("it"), "en-US");
  EXPECT_EQ(Lang::SysLangToIsoCode(""), "en-US");
}

TEST(Lang, StoresNameLanguagesInEnglish) {
  EXPECT_EQ(Lang::SteamLangToIsoCode("latam"), "es-ES");
  EXPECT_EQ(Lang::SteamLangToIsoCode("koreana"), "ko-KO");
  EXPECT_EQ(Lang::SteamLangToIsoCode("italian"), std::nullopt);
  EXPECT_EQ(Lang::GetSteamLanguage(), std::nullopt);
}

TEST(RegionAndLanguageHelper, TheMachinesCountry) {
  EXPECT_EQ(RegionAndLanguageHelper::GetMachineCurrentLocationISO(), engine::SystemCulture().region);
}

}  // namespace
}  // namespace corvantis
