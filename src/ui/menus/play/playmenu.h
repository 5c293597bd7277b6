// The main menu: it shows one panel at a time, and remembers the way back.
#pragma once
#include <vector>

#include "core/update/scenesingleton.h"

namespace engine {
class CanvasGroup;
}

namespace corvantis {

struct ChosenCity;
class DistrictsViewScenarioPanel;
class DistrictsViewSelectPanel;
class PlayMenuPanel;
struct ScenarioData;

class PlayMenu final : public SceneSingleton<PlayMenu> {
 public:
  static constexpr const char* typeName = "PlayMenu";
  static void Describe(engine::Members<PlayMenu>& members);

  engine::Ref<PlayMenuPanel> campaignPanel, searchPanel, scenariosPanel, loadGamePanel;

  void SetPanel(PlayMenuPanel& panel);
  // Tells the player where the city's districts can't be shown.
  void ShowDistricts(ChosenCity city);
  void ShowScenario(ScenarioData scenario);

 private:
  void InitializeSingleton() override;
  void PreviousPanel();
  void Open(engine::SceneObject& panel);

  std::vector<engine::Ref<engine::SceneObject>> opened_;  // the last is shown
  engine::Ref<engine::SceneObject> playMenuPanel_;
  engine::Ref<DistrictsViewSelectPanel> districtsViewPanel_;
  engine::Ref<DistrictsViewScenarioPanel> scenarioView_;
  engine::Ref<engine::CanvasGroup> splash_;
};

}  // namespace corvantis
