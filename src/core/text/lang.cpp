/*
 * Maps the names that the machine and a store have for languages to codes like "de-DE". The
 * default language is sought among the installed translations first, and only then in the fixed
 * list of supported ones.
 */
#include "core/text/lang.h"

#include <algorithm>

#include "config/config.h"
#include "config/playerconfig.h"
#include "core/text/commonlanguages.h"
#include "core/text/languagetexts.h"
#include "engine/text/culture.h"

namespace corvantis {

std::string Lang::GetSysLang() { return engine::SystemCulture().language; }
std::string Lang::GetGameLang() { return Config::instance().playerConfig.preferredLanguage.substr(0, 2); }

std::string Lang::GetDefaultLanguage() {
  // On a machine set to "de-AT" the first round finds nothing and the second, with "de-", finds
  // "de-DE". The hyphen keeps "fi" from matching "fil-PH".
  const std::vector<LanguageFile> installed = ListLanguages();
  // In Brazil rather "pt-BR", but also "pt-PT".
  for (const std::string& start : {engine::SystemCulture().name, GetSysLang() + "-"})
    for (const LanguageFile& language : installed)
      if (language.code.starts_with(start)) return language.code;
  return SysLangToIsoCode(GetSysLang());
}

// Expects exactly two letters: "de" gives "de-DE", while "it" or a full "de-DE" matches nothing
// and gives English.
std::string Lang::SysLangToIsoCode(std::string_view language) {
  const auto code =
      std::ranges::find(CommonLanguages::SUPPORTED, language, [](std::string_view c) { return c.substr(0, 2); });
  return std::string(code == CommonLanguages::SUPPORTED.end() ? CommonLanguages::EN_US : *code);
}

std::optional<std::string> Lang::SteamLangToIsoCode(std::string_view language) {
  constexpr std::pair<std::string_view, const char*> CODES[] = {
      {"english", "en-US"},  {"polish", "pl-PL"},   {"russian", "ru-RU"}, {"spanish", "es-ES"}, {"latam", "es-ES"},
      {"schinese", "zh-CN"}, {"tchinese", "zh-CN"}, {"german", "de-DE"},  {"french", "fr-FR"},  {"koreana", "ko-KO"}};
  for (const auto& [name, code] : CODES)
    if (name == language) return code;
  // The caller chooses the fallback for a name that isn't listed.
  return std::nullopt;
}

}  // namespace corvantis
