/*
 * Converts the game's amounts into a country's currency and writes them in that country's manner.
 * SetCurrentSymbol reads the currency file and replaces the one shared Country; converting and
 * formatting only read it. Until the first such call there is no currency, so amounts stay
 * unconverted.
 */
#include "core/text/currencycharacters.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <optional>
#include <vector>

#include "core/serialization/serializer.h"
#include "engine/base/ignorecase.h"
#include "engine/base/type.h"
#include "engine/files/folders.h"
#include "engine/text/culture.h"

namespace corvantis {
namespace {

struct Currency {
  static constexpr const char* typeName = "Currency";
  static void Describe(engine::Members<Currency>& m) {
    m("iso", &Currency::iso)("symbol", &Currency::symbol)("course", &Currency::course)("suffix", &Currency::suffix);
    m("format", &Currency::format);
  }

  std::string iso, symbol;
  float course = 0;  // 0: the game's own amounts are shown
  std::optional<std::string> suffix;
  std::string format;  // files may have it; the culture decides
};

struct Currencies {
  static constexpr const char* typeName = "Currencies";
  static void Describe(engine::Members<Currencies>& m) {
    m("defaultCourse", &Currencies::defaultCourse)("currencies", &Currencies::currencies);
    m("defaultSymbol", &Currencies::defaultSymbol)("defaultFormat", &Currencies::defaultFormat);
  }

  float defaultCourse = 1;
  std::vector<Currency> currencies;
  std::string defaultSymbol, defaultFormat;  // likewise
};

struct Country {
  const engine::Culture* culture;
  engine::MoneyFormat format;
  std::optional<Currency> currency = {};
  float defaultCourse = 1;
};

Country& Current() {
  static Country country{&engine::SystemCulture(), engine::MoneyFormat(engine::SystemCulture())};
  return country;
}

// Never gives null: a file that can't be read, or one that holds null, becomes an empty list.
// SetCurrentSymbol then finds no entry and takes its German fallback.
std::shared_ptr<const Currencies> ReadCurrencies() try {
  const auto file = engine::GameFolders().data / "CountryCustomization/currencies.json";
  const auto currencies = Serializer::LoadObjectGraph<Currencies>(file);
  return currencies ? currencies : std::make_shared<Currencies>();
} catch (const std::exception& failure) {
  engine::LogException(failure);
  return std::make_shared<Currencies>();
}

}  // namespace

void CurrencyCharacters::SetCurrentSymbol(std::string_view iso, std::string_view region) {
  // The region's name outranks the country's code, so this region gets the entry and culture of HK
  // whatever code came with it.
  if (region == "香港 Hong Kong") iso = "HK";
  const engine::Culture& german = *engine::FindCulture("de-DE");
  const auto all = ReadCurrencies();
  const auto currency =
      std::ranges::find_if(all->currencies, [&](const Currency& c) { return engine::EqualIgnoringCase(c.iso, iso); });
  if (currency == all->currencies.end()) {
    // Leaves the currency empty and the default course at 1, which also clears what an earlier
    // country had set: 1200 is shown as 1200.
    Current() = {&german, engine::MoneyFormat(german)};
    return;
  }
  // The first culture of the region counts where a country has several. A currency whose country
  // has no culture is still used, but written in the German way.
  const auto local = std::ranges::find_if(
      engine::Cultures(), [&](const auto& culture) { return engine::EqualIgnoringCase(culture.region, iso); });
  const engine::Culture& culture = local == engine::Cultures().end() ? german : *local;
  const bool hasSuffix = currency->suffix && !currency->suffix->empty();
  const auto groupSeparator = hasSuffix ? std::optional<std::string>(",") : std::nullopt;
  // The currency is copied, because the list it was found in is gone when this method ends.
  Current() = {&culture, engine::MoneyFormat(culture, currency->symbol, groupSeparator), *currency, all->defaultCourse};
}

int64_t CurrencyCharacters::ConvertCurrency(int32_t amount) {
  const auto& [culture, format, currency, defaultCourse] = Current();
  // Besides showing plain amounts, this keeps a course of 0 out of the division below.
  if (!currency || currency->course == 0) return amount;
  // With a default course of 4, an amount of 300 becomes 1200. It stays so for "pl"; a currency
  // with a course of 5 shows 240.
  float converted = defaultCourse * static_cast<float>(amount);
  if (!engine::EqualIgnoringCase(currency->iso, "pl"))
    converted /= currency->course;  // the other courses are given in zloty
  const auto whole = static_cast<int64_t>(std::nearbyint(converted));
  // With a suffix a tenth is shown, cut and not rounded: 1299 becomes 129, and GetFormattedAmount
  // puts the suffix behind it.
  return currency->suffix ? whole / 10 : whole;
}

std::string CurrencyCharacters::GetFormattedAmount(int32_t amount) {
  const Country& country = Current();
  return country.format(ConvertCurrency(amount)) + (country.currency ? country.currency->suffix.value_or("") : "");
}

const engine::Culture& CurrencyCharacters::GetCurrentCultureInfo() { return *Current().culture; }

}  // namespace corvantis
