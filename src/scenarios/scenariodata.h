#pragma once
#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "config/enums/dificulty.h"
#include "engine/base/members.h"

namespace corvantis {

class DistrictsData;

// A ready-made situation in a real city. Each has a folder, named after its id.
struct ScenarioData {
  static constexpr const char* typeName = "ScenarioData";
  static void Describe(engine::Members<ScenarioData>& members);

  static std::filesystem::path Directory();  // of all their folders
  // These two read the disk and may be called on workers. Throws where a file is missing or damaged.
  static ScenarioData Read(const std::filesystem::path& folder);
  // By date. One that can't be read is logged and left out.
  static std::vector<ScenarioData> GetScenarios(const std::filesystem::path& directory);

  static std::string TitleScenario(std::string_view id);

  // In the player's language: "region", "desc", "objective", "easy" …
  std::string TextOf(std::string_view part) const;
  std::string PlaceAndDate() const;

  std::string id;
  int month = 1, year = 0;
  std::string iso;   // of its country
  std::string city;  // an installed one, for a districts file that brings no districts of its own
  std::string icon = "alert", color = "story";   // in the list
  bool dontOverrideUnitNames = false;            // the squads keep the names that its level gives them
  std::shared_ptr<DistrictsData> districtsData;  // its city; the stages are its difficulties
  std::filesystem::path scenarioDirectoryPath;
  std::optional<Dificulty> dificulty;  // once the player has chosen
};

}  // namespace corvantis
