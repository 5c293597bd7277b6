// Games that begin without the menus, for developers.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/type.h"
#include "flow/start/startgamestrategy.h"

namespace corvantis {

class ProgressData;

struct CustomStartData {
  static constexpr const char* typeName = "CustomStartData";
  static void Describe(engine::Members<CustomStartData>& members);

  // The files of data/CustomStarts. Reading throws where one is missing or damaged.
  static std::vector<std::string> List();
  static CustomStartData Read(const std::string& name);
  // Free play with all features unlocked.
  static CustomStartData StartWithMultipleDistricts();
  static CustomStartData StartWithoutChoosingCity();

  std::string cityName;                    // of an installed city
  std::vector<std::string> cityDistricts;  // names that it lacks are skipped
  std::string storyModulesPath;            // below the data folder; empty: the campaign's
  std::string storyModule;                 // starts with the game
  std::optional<int> money;                // none: as usual
  std::shared_ptr<ProgressData> progressData;
  std::vector<std::string> unlockedVehicles;  // where the progress lets vehicles be swapped
  std::vector<std::string> startingVehicles;  // a squad for each; none: those that the districts earn
};

class CustomStart final : public StartGameStrategy {
 public:
  explicit CustomStart(CustomStartData data) : customStartData_(std::move(data)) { waitsForPlayer = false; }

  void InitializeManagement() override;
  void MapLoaded() override;

 private:
  const CustomStartData customStartData_;
};

}  // namespace corvantis
