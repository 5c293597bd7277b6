#pragma once
#include <string>

namespace corvantis {

// A language that the player can choose.
struct LanguageFile {
  std::string code;  // "de-DE"
  std::string name;  // in the language itself: "Deutsch"
  bool isCurrentlySupported = false;
};

}  // namespace corvantis
