// engine::Format for what the player reads: LocalFormat("{0:0.0} m/s", 1.5f) is "1,5 m/s" in German. Main thread only.
#pragma once
#include "engine/text/format.h"

namespace corvantis {

std::string LocalFormatWith(std::string_view pattern, std::span<const engine::FormatArgument> values);

template <class... Values>
std::string LocalFormat(std::string_view pattern, const Values&... values) {
  const engine::FormatArgument list[] = {engine::FormatArgument(values)...};
  return LocalFormatWith(pattern, list);
}

// "93%", in German "93 %".
std::string PercentText(double percent);

// "Germany", in German "Deutschland". Maps have countries with their English names, which serve where the code is none.
std::string CountryText(const std::string& isoCode, const std::string& onMap);

}  // namespace corvantis
