// Languages and countries, and how they write money.
#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct Culture {
  std::string name;         // "de-DE"; "de" for the language alone
  std::string englishName;  // "German (Germany)"
  std::string language;     // two letters where it has such a code
  std::string region;       // two letters; empty for a language alone
};

// All that are known. The main language of a region stands before its others.
const std::vector<Culture>& Cultures();
// Null for an unknown name; case doesn't matter.
const Culture* FindCulture(std::string_view name);
// By its two letters, in capitals.
bool IsCountry(std::string_view code);
// "Deutschland" for "DE" in "de-DE"; empty where there is no such country.
std::string CountryName(const std::string& code, const std::string& language);
// Of the machine's user; "en-US" where none is set.
const Culture& SystemCulture();
// How the culture marks the hours before or after noon: "AM", "PM".
std::string DayHalf(const Culture& culture, bool afterNoon);

// Whole amounts of money as a culture writes them, with other signs where given.
class MoneyFormat {
 public:
  explicit MoneyFormat(const Culture& culture, const std::optional<std::string>& symbol = {},
                       const std::optional<std::string>& groupSeparator = {});
  std::string operator()(int64_t amount) const;

 private:
  struct Format;
  std::shared_ptr<const Format> format_;
};

}  // namespace engine
