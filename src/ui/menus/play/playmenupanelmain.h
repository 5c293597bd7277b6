// The first panel of the main menu.
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/scene/component.h"

namespace corvantis {

struct SaveData;

class PlayMenuPanelMain final : public engine::Component {
 public:
  static constexpr const char* typeName = "PlayMenuPanelMain";
  static void Describe(engine::Members<PlayMenuPanelMain>& members);

 private:
  void Created() override;
  void Enabled() override { ShowSaves(); }
  void ShowSaves();
  void OfferToContinue(const SaveData& save);
  void Offer(const char* title, const std::string& details, std::function<void()> action);
  void Wire(std::string_view button, std::function<void()> action);
};

}  // namespace corvantis
