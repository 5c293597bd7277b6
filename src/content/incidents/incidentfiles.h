// Reading incident files and call files. The types come ready for use: their scripts parsed, their properties run.
// A faulty type is logged with file and line and left out; a text that is no such document throws.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/members.h"

namespace corvantis {

class IncidentType;
struct WeatherForecast;

// The root "incidentTypes".
struct IncidentTypeList {
  static constexpr const char* typeName = "IncidentTypeList";
  static void Describe(engine::Members<IncidentTypeList>& members);

  // Without items where its script, which sees the weather, switches it off.
  static IncidentTypeList FromString(std::string_view text, const std::string& fileName,
                                     std::shared_ptr<WeatherForecast> weather = {});

  std::string id, properties;
  bool active = true;
  std::vector<std::shared_ptr<IncidentType>> items;
};

// The root "data" of a call file.
struct IncidentListData {
  static constexpr const char* typeName = "IncidentListData";
  static void Describe(engine::Members<IncidentListData>& members);

  static IncidentListData FromString(std::string_view text, const std::string& fileName);

  std::string id;
  std::vector<std::shared_ptr<IncidentType>> items;
};

}  // namespace corvantis
