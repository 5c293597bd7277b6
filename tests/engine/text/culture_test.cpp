/*
 * Checks the table of cultures and what is written by it: country names, halves of the day and
 * amounts of money. FindCulture gives a pointer, null for unknown names, and the other functions
 * take the culture it leads to or a culture's name.
 */
#include "engine/text/culture.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace engine {
namespace {

// The order of the table matters here, as the first entry with the region wins. An unknown region
// gives an empty name.
std::string FirstOfRegion(std::string_view region) {
  const auto found = std::ranges::find(Cultures(), region, &Culture::region);
  return found == Cultures().end() ? "" : found->name;
}

TEST(Culture, FirstOfARegionSpeaksItsMainLanguage) {
  EXPECT_EQ(FirstOfRegion("DE"), "de-DE");
  EXPECT_EQ(FirstOfRegion("GB"), "en-GB");
  EXPECT_EQ(FirstOfRegion("FR"), "fr-FR");
  EXPECT_EQ(FirstOfRegion("CN"), "zh-CN");
  EXPECT_EQ(FirstOfRegion("HK"), "zh-HK");
  EXPECT_EQ(FirstOfRegion("XX"), "");
}

TEST(Culture, IsFoundByName) {
  // A language alone is a culture too, with an empty region.
  const Culture* german = FindCulture("de");
  ASSERT_TRUE(german);
  EXPECT_EQ(german->englishName, "German");
  EXPECT_EQ(german->region, "");
  // Upper and lower case make no difference in a name.
  const Culture* polish = FindCulture("PL-pl");
  ASSERT_TRUE(polish);
  EXPECT_EQ(polish->language, "pl");
  EXPECT_FALSE(FindCulture("tlh-QO"));
}

TEST(Culture, NamesCountriesInEachLanguage) {
  EXPECT_EQ(CountryName("AT", "de-DE"), "Österreich");
  EXPECT_EQ(CountryName("AT", "en"), "Austria");
  EXPECT_EQ(CountryName("XX", "en"), "");
}

TEST(Culture, MarksTheHalvesOfTheDay) {
  EXPECT_EQ(DayHalf(*FindCulture("en-US"), false), "AM");
  EXPECT_EQ(DayHalf(*FindCulture("en-US"), true), "PM");
  // Without marks for the halves of the day the text is empty.
  EXPECT_EQ(DayHalf(*FindCulture("de-DE"), true), "");
}

TEST(MoneyFormat, WritesWholeAmountsAsTheCultureDoes) {
  const Culture& german = *FindCulture("de-DE");
  const Culture& american = *FindCulture("en-US");
  EXPECT_EQ(MoneyFormat(german)(48250), "48.250\u00A0€");
  EXPECT_EQ(MoneyFormat(american)(48250), "$48,250");
  // The sign is a real minus, not a hyphen, and stands before the currency.
  EXPECT_EQ(MoneyFormat(american)(-5), "−$5");
  // A currency and a separator of one's own replace those of the culture, but the German order
  // stays: amount, no-break space, currency.
  EXPECT_EQ(MoneyFormat(german, "zł", ",")(1234567), "1,234,567\u00A0zł");
}

}  // namespace
}  // namespace engine
