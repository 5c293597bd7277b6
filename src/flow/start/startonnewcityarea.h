#pragma once
#include <optional>

#include "config/careerconfig.h"
#include "flow/start/startgamestrategy.h"
#include "level/menuchoices.h"

namespace corvantis {

class DistrictsData;

// Free play.
class StartOnNewCityArea final : public StartGameStrategy {
 public:
  // The districts that are played, and the whole city.
  StartOnNewCityArea(std::shared_ptr<DistrictsData> startingArea, std::shared_ptr<DistrictsData> startingData,
                     CareerStage stage)
      : startingArea_(std::move(startingArea)), startingData_(std::move(startingData)), chosenCareerStage_(stage) {}

  MenuChoices choices;
  // The career points of the cheapest and the dearest district next to those, where the menus know them.
  std::optional<std::pair<int, int>> neighbourCosts;

  void InitializeManagement() override;
  void MapLoaded() override;

 private:
  int PreviousDutiesBasedOnStage() const;
  const CareerConfig::CareerStage* Milestone() const;

  std::shared_ptr<DistrictsData> startingArea_, startingData_;
  CareerStage chosenCareerStage_;
};

}  // namespace corvantis
