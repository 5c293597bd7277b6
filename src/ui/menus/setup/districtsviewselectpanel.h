// Sets up a new game in a city: the career stage, the first districts, the difficulty. A campaign's districts are
// given.
#pragma once
#include "config/enums/careerstage.h"
#include "config/enums/dificulty.h"
#include "ui/menus/play/playmenupanel.h"
#include "ui/menus/setup/chosencity.h"

namespace corvantis {

class CareerStageWindow;
class DistrictsViewPanel;
class LevelDificultyWindow;
class StartGameStrategy;
struct MenuChoices;

class DistrictsViewSelectPanel final : public PlayMenuPanel {
 public:
  static constexpr const char* typeName = "DistrictsViewSelectPanel";
  static void Describe(engine::Members<DistrictsViewSelectPanel>& members);

  // False where the city can't be shown.
  bool Activate(ChosenCity city);

 private:
  void Created() override;
  void Back() override;
  void ShowCampaign();
  void ShowFreeGame();
  void SetCareerPointsForStage(CareerStage stage);
  void ChooseDifficulty(Dificulty dificulty);
  void Start(Dificulty dificulty);
  std::shared_ptr<StartGameStrategy> Strategy(MenuChoices choices) const;

  ChosenCity city_;
  std::optional<CareerStage> chosenCareerStage_;
  DistrictsViewPanel* view_ = nullptr;  // on the same object
  engine::Ref<CareerStageWindow> careerStageWindow_;
  engine::Ref<LevelDificultyWindow> levelDificultyWindow_;
};

}  // namespace corvantis
