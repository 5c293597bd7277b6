#pragma once
#include <string>

#include "core/device/displaysettings.h"
#include "ui/toolkit/lazyview.h"

namespace corvantis {

// What a key is called in the player's language.
std::string KeyLabel(int key);

// Shows, in the Text of its object, the key that the player has given to a member of ControlsOptions.
class KeyHint final : public LazyView {
 public:
  static constexpr const char* typeName = "KeyHint";
  static void Describe(engine::Members<KeyHint>& members);

 private:
  void Created() override { RefreshOn(DisplaySettings::SettingsChanged); }
  void Refresh() override;

  std::string binding_;
};

}  // namespace corvantis
