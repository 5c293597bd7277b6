#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace corvantis {

// The machine's language and the game's.
class Lang {
 public:
  // Two letters: "de".
  static std::string GetSysLang();
  static std::string GetGameLang();
  // For a first start: "de-DE", or whatever translation into the machine's language is installed.
  static std::string GetDefaultLanguage();
  static std::string SysLangToIsoCode(std::string_view language);
  // The language chosen in a store: "german". This build comes from none.
  static std::optional<std::string> GetSteamLanguage() { return std::nullopt; }
  static std::optional<std::string> SteamLangToIsoCode(std::string_view language);
};

}  // namespace corvantis
