#pragma once
#include "flow/start/startgamestrategy.h"
#include "level/menuchoices.h"

namespace corvantis {

class DistrictsData;

class StartNewCampaign final : public StartGameStrategy {
 public:
  // An installed city's id, the districts that are played, and the whole city.
  StartNewCampaign(std::string cityFileName, std::shared_ptr<DistrictsData> startingArea,
                   std::shared_ptr<DistrictsData> startingData)
      : cityFileName_(std::move(cityFileName)),
        startingArea_(std::move(startingArea)),
        startingData_(std::move(startingData)) {}

  MenuChoices choices;

  void InitializeManagement() override;
  void MapLoaded() override;

 private:
  std::string cityFileName_;
  std::shared_ptr<DistrictsData> startingArea_, startingData_;
};

}  // namespace corvantis
