// Money as the player sees it: in the currency of the country where the city lies.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {
struct Culture;
}

namespace corvantis {

class CurrencyCharacters {
 public:
  // The country's two letters and the region's name, as the districts have them. A country without an entry in
  // CountryCustomization/currencies.json pays in euros.
  static void SetCurrentSymbol(std::string_view iso, std::string_view region);

  // "$1,200". Before a country is set it is written as the machine's user does.
  static std::string GetFormattedAmount(int32_t amount);
  static std::string GetFormattedAmountWithSpace(int32_t amount) { return " " + GetFormattedAmount(amount); }
  static int64_t ConvertCurrency(int32_t amount);
  static const engine::Culture& GetCurrentCultureInfo();
};

}  // namespace corvantis
