#pragma once
#include <filesystem>
#include <memory>
#include <optional>
#include <string>

#include "config/enums/dificulty.h"

namespace corvantis {

class DistrictsData;

// A ready-made situation in a real city.
struct ScenarioData {
  std::string id;
  int month = 1, year = 0;
  bool dontOverrideUnitNames = false;            // the squads keep the names that its level gives them
  std::shared_ptr<DistrictsData> districtsData;  // its city
  std::filesystem::path scenarioDirectoryPath;
  std::optional<Dificulty> dificulty;  // once the player has chosen
};

}  // namespace corvantis
