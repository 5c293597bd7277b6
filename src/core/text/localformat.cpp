/*
 * Formats values with the number signs of the current language, and finds percent and country
 * texts in it. The signs are kept between calls and renewed when LXManager's language has changed.
 */
#include "core/text/localformat.h"

#include "core/text/lxmanager.h"
#include "engine/text/culture.h"
#include "engine/text/numbersigns.h"

namespace corvantis {

std::string LocalFormatWith(std::string_view pattern, std::span<const engine::FormatArgument> values) {
  // Shared by all calls and without a lock, hence the header's rule about the thread.
  static std::string language;
  static engine::NumberSigns signs;
  if (language != LXManager::CurrentLocSet()) {
    language = LXManager::CurrentLocSet();
    signs = engine::NumberSigns::Of(language);
  }
  return engine::FormatWith(pattern, values, signs);
}

// The pattern is itself a translated text, so each language decides on the space before the sign.
std::string PercentText(double percent) { return LXManager::GetFormat("text.percent", percent); }

std::string CountryText(const std::string& isoCode, const std::string& onMap) {
  const std::string name = engine::CountryName(isoCode, LXManager::CurrentLocSet());
  return name.empty() ? onMap : name;
}

}  // namespace corvantis
