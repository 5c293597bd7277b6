// The scenarios, with the medals that the player has won in them.
#pragma once
#include "ui/menus/play/playmenupanel.h"

namespace corvantis {

class PlayMenuPanelScenarios final : public PlayMenuPanel {
 public:
  static constexpr const char* typeName = "PlayMenuPanelScenarios";
  static void Describe(engine::Members<PlayMenuPanelScenarios>& members);

  // "3 medals won", or an invitation where there is none.
  static std::string MedalsText();

 private:
  void Enabled() override { StartRoutine(LoadFiles()); }
  engine::Routine LoadFiles();

  engine::Ref<engine::SceneObject> scenarioTag_;  // the template
};

}  // namespace corvantis
