#pragma once
#include <array>
#include <string_view>

namespace corvantis {

// The languages that the code itself names.
struct CommonLanguages {
  static constexpr const char* DEBUG = "en";
  static constexpr const char* EN_US = "en-US";
  static constexpr const char* PL = "pl-PL";
  static constexpr std::array<std::string_view, 8> SUPPORTED{"en-US", "ru-RU", "es-ES", "zh-CN",
                                                             "pl-PL", "de-DE", "fr-FR", "ko-KO"};
};

}  // namespace corvantis
