#pragma once
#include "flow/start/startgamestrategy.h"
#include "scenarios/scenariodata.h"

namespace corvantis {

class LevelData;

// A ready-made situation: level, settings and story come from the scenario's folder.
class StartScenario final : public StartGameStrategy {
 public:
  StartScenario(ScenarioData scenarioData, std::shared_ptr<DistrictsData> districtsData)
      : scenarioData_(std::move(scenarioData)), districtsData_(std::move(districtsData)) {}

  // A scenario's city counts as one career point, whatever its size.
  static void SetCareerPoints(DistrictsData& districts);

  void InitializeManagement() override;
  void MapLoaded() override;

 private:
  // The file for the difficulty, else the plain one, as far as they exist.
  std::vector<std::filesystem::path> Candidates(const std::string& baseName) const;
  std::string SetConfig() const;  // returns the text that is in force now, if any
  std::shared_ptr<LevelData> LoadLevelData() const;
  void Complete(LevelData& level) const;

  ScenarioData scenarioData_;
  std::shared_ptr<DistrictsData> districtsData_;
};

}  // namespace corvantis
