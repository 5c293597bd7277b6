/*
 * Checks how the game's language is chosen from what the machine or the store reports. One test
 * changes the game folders and the default locale, both of which hold for the whole process, and
 * restores them at the end.
 */
#include "core/text/lang.h"

#include <gtest/gtest.h>
#include <unicode/locid.h>

#include "core/text/regionandlanguagehelper.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "support/temporaryfolder.h"

namespace corvantis {
namespace {

TEST(Lang, FirstStartTakesTheMachinesLanguageWhereTheGameHasIt) {
  EXPECT_EQ(Lang::SysLangToIsoCode("de"), "de-DE");
  // The code for Korean is the game's own, and the store's name for the language has to lead to
  // the same one.
  EXPECT_EQ(Lang::SysLangToIsoCode("ko"), "ko-KO");
  EXPECT_EQ(Lang::SysLangToIsoCode("it"), "en-US");
  EXPECT_EQ(Lang::SysLangToIsoCode(""), "en-US");
}

TEST(Lang, FirstStartTakesATranslationThatIsInstalled) {
  const TemporaryFolder folder;
  for (const char* code : {"en-US", "pt-BR", "pt-PT", "tr-TR"})
    engine::WriteFile(folder / "languages" / (std::string(code) + ".txt"), "{}");
  const engine::Folders before = engine::SetGameFolders({folder.Path(), folder.Path()});
  // Without arguments this is the current default locale, kept here to be restored below.
  const icu::Locale machine;
  UErrorCode status = U_ZERO_ERROR;
  // An exact match of language and country wins. Portuguese from Angola has none and takes the
  // Brazilian translation, and Finnish isn't installed at all and ends in English.
  for (const auto& [locale, code] :
       {std::pair("tr_TR", "tr-TR"), {"pt_PT", "pt-PT"}, {"pt_AO", "pt-BR"}, {"fi_FI", "en-US"}}) {
    icu::Locale::setDefault(icu::Locale(locale), status);
    EXPECT_EQ(Lang::GetDefaultLanguage(), code);
  }
  icu::Locale::setDefault(machine, status);
  engine::SetGameFolders(before);
}

TEST(Lang, StoresNameLanguagesInEnglish) {
  EXPECT_EQ(Lang::SteamLangToIsoCode("latam"), "es-ES");
  EXPECT_EQ(Lang::SteamLangToIsoCode("koreana"), "ko-KO");
  // Unlike the machine's language, an unknown one from the store gives no answer instead of
  // English, so the caller can look elsewhere.
  EXPECT_EQ(Lang::SteamLangToIsoCode("italian"), std::nullopt);
  EXPECT_EQ(Lang::GetSteamLanguage(), std::nullopt);
}

TEST(RegionAndLanguageHelper, TheMachinesCountry) {
  EXPECT_EQ(RegionAndLanguageHelper::GetMachineCurrentLocationISO(), engine::SystemCulture().region);
}

}  // namespace
}  // namespace corvantis
