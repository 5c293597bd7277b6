// Beside a button: a click switches the game to one language.
#pragma once
#include <string>

#include "engine/scene/component.h"

namespace corvantis {

class LanguageButton final : public engine::Component {
 public:
  static constexpr const char* typeName = "LanguageButton";
  static void Describe(engine::Members<LanguageButton>& members);

  std::string key;  // "de-DE"

 private:
  void Started() override;
  void ChooseLanguage() const;
};

}  // namespace corvantis
