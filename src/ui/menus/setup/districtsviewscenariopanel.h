// Shows a scenario before it starts. Each difficulty has its own districts, which the player can't change.
#pragma once
#include "scenarios/scenariodata.h"
#include "ui/menus/play/playmenupanel.h"

namespace corvantis {

class DistrictsViewPanel;

class DistrictsViewScenarioPanel final : public PlayMenuPanel {
 public:
  static constexpr const char* typeName = "DistrictsViewScenarioPanel";
  static void Describe(engine::Members<DistrictsViewScenarioPanel>& members);

  // False where its city can't be shown.
  bool Activate(ScenarioData data);

 private:
  void Back() override;
  void ShowDifficulties();
  void FillDifficulty(engine::SceneObject& row, Dificulty dificulty);
  void ChooseDifficulty(Dificulty dificulty);
  void AskAndStart();
  void Start() const;

  ScenarioData data_;
  DistrictsViewPanel* view_ = nullptr;  // on the same object
  engine::Ref<engine::SceneObject> difficulties_;
  engine::Ref<engine::SceneObject> choice_;  // the template
};

}  // namespace corvantis
