#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/collections/nicedictionary.h"

namespace corvantis {

class IncidentType;
class LevelData;
struct WeatherForecast;

// The incident types of one game, in the order in which they were first named.
class IncidentTypes {
 public:
  // Loads the files of the data folder, then those of mods; one that is broken is logged and costs only itself.
  explicit IncidentTypes(const std::shared_ptr<WeatherForecast>& weather = {});

  // Replaces a type of the same id.
  void Add(std::shared_ptr<IncidentType> type);

  bool Has(std::string_view id) const { return incidentTypes_.contains(id); }
  // An unknown id is logged and gives null.
  std::shared_ptr<IncidentType> GetIncidentTypeByID(std::string_view id) const;
  std::vector<std::shared_ptr<IncidentType>> GetIncidentTypes() const;
  std::vector<std::string> GetIncidentTypeIds() const;

  // The level's overrides, when a duty starts.
  void SetPopularities(const LevelData& level);

 private:
  void Load(const std::string& text, const std::string& fileName, const std::shared_ptr<WeatherForecast>& weather);
  // False for a file of today's format. The first faulty entry throws; those before it stay.
  bool LoadLegacyIncidentTypes(const std::string& text, const std::string& fileName);

  NiceDictionary<std::string, std::shared_ptr<IncidentType>> incidentTypes_;
};

}  // namespace corvantis
