/*
 * Checks how amounts of money are converted and written for a country. SetCurrentSymbol picks an
 * entry of the currency file, and the calls after it use that choice until the next one, so the
 * order of calls matters. Most tests write their own file into a temporary game folder, and the
 * last one reads the data the game ships with.
 */
#include "core/text/currencycharacters.h"

#include <gmock/gmock.h>

#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "engine/text/culture.h"
#include "support/datafolder.h"
#include "support/temporaryfolder.h"

namespace corvantis {
namespace {

using Money = CurrencyCharacters;

class CurrencyCharactersTest : public testing::Test {
 protected:
  // This runs before the members are destroyed, so the game never points at a folder that is
  // already deleted.
  ~CurrencyCharactersTest() override { engine::SetGameFolders(before); }
  void Write(const char* json) { engine::WriteFile(folder / "CountryCustomization/currencies.json", json); }

  // Has to stand before the next member, whose initialiser uses its path.
  TemporaryFolder folder;
  engine::Folders before = engine::SetGameFolders({folder.Path(), {}});
};

TEST_F(CurrencyCharactersTest, AmountsAreConvertedAndWrittenAsInTheCountry) {
  Write(R"({"defaultCourse": 1, "defaultSymbol": "€", "defaultFormat": "{0}", "currencies": [
    {"iso": "pl", "symbol": "zł", "course": 4, "format": "{0}"},
    {"iso": "us", "symbol": "$", "course": 4},
    {"iso": "gb", "symbol": "£", "course": 0},
    {"iso": "hk", "symbol": "HK$", "course": 1},
    {"iso": "jp", "symbol": "¥", "course": 1, "suffix": "M"},
    {"iso": "kr", "symbol": "₩", "course": 1, "suffix": ""},
    {"iso": "xx", "symbol": "x", "course": 1}]})");
  // With a course of 4, 10 becomes 2.5 and is written as 2, while 14 becomes 3.5 and is written as
  // 4. A suffix, even an empty one, takes off the last digit without rounding: 1239 becomes 123.
  const struct {
    const char *iso, *region;
    int amount;
    const char* text;
  } cases[] = {
      {"PL", "", 1000, "1\u00A0000\u00A0zł"},  // not divided
      {"us", "", 10000, "$2,500"},             //
      {"us", "", 10, "$2"},                    // halves go to the even neighbour
      {"us", "", 14, "$4"},                    //
      {"us", "", -4000, "−$1,000"},            //
      {"GB", "", 1234, "£1,234"},              // not converted
      {"CN", "香港 Hong Kong", 5, "HK$5"},     //
      {"jp", "", 12350, "¥1,235M"},            //
      {"kr", "", 1239, "₩123"},                //
      {"XX", "", 2000, "2.000\u00A0x"},        // no such country
      {"se", "", 2000, "2.000\u00A0€"},        // no such entry
  };
  for (const auto& [iso, region, amount, text] : cases) {
    // Case doesn't matter in the code, and the region can override it: CN with Hong Kong in its
    // region takes the entry hk.
    Money::SetCurrentSymbol(iso, region);
    EXPECT_EQ(Money::GetFormattedAmount(amount), text) << iso;
  }
  // Still the choice made by the last case, se, which has no entry and so falls back to German
  // formatting and the euro.
  EXPECT_EQ(Money::GetCurrentCultureInfo().name, "de-DE");
  EXPECT_EQ(Money::GetFormattedAmountWithSpace(5), " 5\u00A0€");
}

TEST_F(CurrencyCharactersTest, BrokenFileLeavesEuros) {
  // Text that breaks off, a document without content and a member of the wrong type.
  for (const char* json : {"{", "null", R"({"currencies": "none"})"}) {
    Write(json);
    Money::SetCurrentSymbol("us", "");
    // Neither divided nor written with a dollar sign, so nothing of an earlier choice or file has
    // survived.
    EXPECT_EQ(Money::GetFormattedAmount(10), "10\u00A0€") << json;
  }
}

// Prices stay round in every currency, whatever they are multiplied with, and a sentence may end in one.
TEST(Currencies, ShippedCoursesGiveWholeAmounts) {
  const engine::Folders before = engine::SetGameFolders({DataFolder(), {}});
  for (const char* iso : {"us", "li", "pl", "cz", "hu", "se", "jp", "kr", "ua", "dk", "is", "bg", "rs"}) {
    Money::SetCurrentSymbol(iso, "");
    // In 64 bits, so that the products below can't overflow an int.
    const int64_t one = Money::ConvertCurrency(1);
    EXPECT_GE(one, 1) << iso;
    EXPECT_FALSE(Money::GetFormattedAmount(1).ends_with('.')) << iso;
    // A factor of 3.3 would fail here: 1 gives 3, but 4825 gives about 15922 and not 14475.
    for (const int amount : {4825, 48250, 399990}) EXPECT_EQ(Money::ConvertCurrency(amount), amount * one) << iso;
  }
  // A failed EXPECT doesn't leave the test, so the folders are put back in any case.
  engine::SetGameFolders(before);
}

}  // namespace
}  // namespace corvantis
