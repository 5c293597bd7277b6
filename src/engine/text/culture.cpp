/*
 * Wraps ICU's knowledge of languages, countries, clocks and money behind plain strings. Describe
 * turns ICU's locales into Cultures once, for a list that lasts as long as the program;
 * FindCulture searches it, and LocaleOf leads from a Culture back to ICU by its name. The
 * functions that need a locale's signs or names go that way.
 */
#include "engine/text/culture.h"

#include <unicode/currunit.h>
#include <unicode/dcfmtsym.h>
#include <unicode/decimfmt.h>
#include <unicode/dtfmtsym.h>
#include <unicode/dtptngen.h>
#include <unicode/locid.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

#include "engine/base/ignorecase.h"
#include "engine/text/numbersigns.h"

namespace engine {
namespace {

// Fills in the parts that are missing with the most usual ones: "und" with "DE" becomes German in
// Latin script.
icu::Locale LikelyOf(const std::string& language, const std::string& region) {
  icu::Locale locale(language.c_str(), region.c_str());
  UErrorCode status = U_ZERO_ERROR;
  locale.addLikelySubtags(status);
  return locale;
}

std::string FromUnicode(const icu::UnicodeString& text) {
  std::string result;
  return text.toUTF8String(result);
}

Culture Describe(const icu::Locale& locale) {
  Culture culture{
      .name = locale.getLanguage(), .englishName = {}, .language = locale.getLanguage(), .region = locale.getCountry()};
  // The script is part of the name only where another one is usual: "zh-CN", but "sr-Latn-RS".
  if (*locale.getScript() &&
      std::string_view(locale.getScript()) != LikelyOf(culture.language, culture.region).getScript())
    culture.name.append("-").append(locale.getScript());
  if (!culture.region.empty()) culture.name.append("-").append(culture.region);
  icu::UnicodeString name;
  culture.englishName = FromUnicode(locale.getDisplayName(icu::Locale::getEnglish(), name));
  return culture;
}

// Asks ICU for the likely language of the region alone. For CH that is "de", so "de-CH" is a main
// culture and "fr-CH" is not; nor is a name with a script in it.
bool IsMainOfItsRegion(const Culture& culture) {
  return !culture.region.empty() &&
         culture.name == LikelyOf("und", culture.region).getLanguage() + ("-" + culture.region);
}

std::vector<Culture> ListCultures() {
  int32_t count = 0;
  const icu::Locale* locales = icu::Locale::getAvailableLocales(count);
  std::vector<Culture> cultures;
  // Locales with a variant are left out, since a Culture has no field for it and two would get the
  // same name.
  for (int32_t i = 0; i < count; ++i)
    if (!*locales[i].getVariant()) cultures.push_back(Describe(locales[i]));
  // Stable, so ICU's order remains within both groups.
  std::stable_partition(cultures.begin(), cultures.end(), IsMainOfItsRegion);
  return cultures;
}

icu::Locale LocaleOf(const Culture& culture) {
  UErrorCode status = U_ZERO_ERROR;
  return icu::Locale::forLanguageTag(culture.name, status);
}

}  // namespace

const std::vector<Culture>& Cultures() {
  // Built at the first call and never changed, so pointers and references to its elements stay
  // valid.
  static const std::vector<Culture> cultures = ListCultures();
  return cultures;
}

const Culture* FindCulture(std::string_view name) {
  const auto found =
      std::ranges::find_if(Cultures(), [&](const Culture& culture) { return EqualIgnoringCase(culture.name, name); });
  return found == Cultures().end() ? nullptr : &*found;
}

bool IsCountry(std::string_view code) {
  // ICU's list ends with a null pointer.
  for (const char* const* known = icu::Locale::getISOCountries(); *known; ++known)
    if (code == *known) return true;
  return false;
}

std::string CountryName(const std::string& code, const std::string& language) {
  // Checked first because ICU answers with the code itself where it knows no name.
  if (!IsCountry(code)) return {};
  UErrorCode status = U_ZERO_ERROR;
  icu::UnicodeString name;
  return FromUnicode(
      icu::Locale("", code.c_str()).getDisplayCountry(icu::Locale::forLanguageTag(language, status), name));
}

const Culture& SystemCulture() {
  const icu::Locale& locale = icu::Locale::getDefault();
  // A machine without a language setting may report en_US_POSIX, whose variant leads to the
  // fallback. "en-US" has to be in the list, as its pointer is followed unchecked.
  const Culture* culture = *locale.getVariant() ? nullptr : FindCulture(Describe(locale).name);
  return culture ? *culture : *FindCulture("en-US");
}

std::string DayHalf(const Culture& culture, bool afterNoon) {
  UErrorCode status = U_ZERO_ERROR;
  const std::unique_ptr<icu::DateTimePatternGenerator> clock(
      icu::DateTimePatternGenerator::createInstance(LocaleOf(culture), status));
  // A culture whose clock runs from 0 to 23 needs no mark, so it gets an empty string even though
  // ICU has names for the halves.
  if (clock && clock->getDefaultHourCycle(status) == UDAT_HOUR_CYCLE_23) return {};
  const icu::DateFormatSymbols symbols(LocaleOf(culture), status);
  int32_t count = 0;
  const icu::UnicodeString* halves = symbols.getAmPmStrings(count);
  // ICU lists the half before noon first, so false picks index 0 and true index 1.
  return count == 2 ? FromUnicode(halves[afterNoon]) : "";
}

NumberSigns NumberSigns::Of(std::string_view language) {
  const Culture* culture = FindCulture(language);
  // An unknown language gets the default signs.
  if (!culture) return {};
  UErrorCode status = U_ZERO_ERROR;
  const icu::DecimalFormatSymbols symbols(LocaleOf(*culture), status);
  return {FromUnicode(symbols.getSymbol(icu::DecimalFormatSymbols::kDecimalSeparatorSymbol)),
          FromUnicode(symbols.getSymbol(icu::DecimalFormatSymbols::kGroupingSeparatorSymbol)), MINUS};
}

// Defined here so that the header does without ICU. Copies of a MoneyFormat share one.
struct MoneyFormat::Format {
  std::unique_ptr<icu::DecimalFormat> icu;
};

MoneyFormat::MoneyFormat(const Culture& culture, const std::optional<std::string>& symbol,
                         const std::optional<std::string>& groupSeparator) {
  UErrorCode status = U_ZERO_ERROR;
  const icu::Locale locale = LocaleOf(culture);
  std::unique_ptr<icu::NumberFormat> format(icu::NumberFormat::createCurrencyInstance(locale, status));
  auto* decimal = dynamic_cast<icu::DecimalFormat*>(format.get());
  if (U_FAILURE(status) || !decimal)
    throw std::runtime_error("no money format for " + culture.name + ": " + u_errorName(status));
  // Until the check above, `format` owns the object and frees it on a throw. Now ownership passes
  // to format_, while `decimal` goes on pointing to the same object.
  format.release();
  format_ = std::make_shared<Format>(std::unique_ptr<icu::DecimalFormat>(decimal));

  // A copy: the changes take effect only when it is set again below.
  icu::DecimalFormatSymbols symbols(*decimal->getDecimalFormatSymbols());
  symbols.setSymbol(icu::DecimalFormatSymbols::kMinusSignSymbol, icu::UnicodeString::fromUTF8(MINUS));
  if (symbol) symbols.setSymbol(icu::DecimalFormatSymbols::kCurrencySymbol, icu::UnicodeString::fromUTF8(*symbol));
  // Money has a grouping sign of its own in ICU; the one for plain numbers wouldn't show here.
  if (groupSeparator)
    symbols.setSymbol(icu::DecimalFormatSymbols::kMonetaryGroupingSeparatorSymbol,
                      icu::UnicodeString::fromUTF8(*groupSeparator));
  decimal->setDecimalFormatSymbols(symbols);
  // Amounts are whole, so 1234 dollars appear as $1,234 and not as $1,234.00.
  decimal->setMaximumFractionDigits(0);
}

std::string MoneyFormat::operator()(int64_t amount) const {
  icu::UnicodeString text;
  return FromUnicode(format_->icu->format(amount, text));
}

}  // namespace engine
