#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/type.h"
#include "map/web/responsestatus.h"

namespace corvantis {

struct NameTag {
  static constexpr const char* typeName = "NameTag";
  static void Describe(engine::Members<NameTag>& members);

  std::string lang;  // two letters
  std::string name;
};

// A city that a search found.
struct CitySuggestion {
  static constexpr const char* typeName = "CitySuggestion";
  static void Describe(engine::Members<CitySuggestion>& members);

  int64_t id = 0;
  int64_t osmId = 0;  // by which its districts are asked for and kept
  std::string name, country, iso, region;
  float lat = 0, lon = 0;
  std::optional<int32_t> population;
  std::string sysName, langName;
  std::string englishName, intName;
  int32_t langScore = 0;  // lower fits the player's languages better
  std::vector<NameTag> nameTags;
};

struct SuggestionList {
  static constexpr const char* typeName = "SuggestionList";
  static void Describe(engine::Members<SuggestionList>& members);

  std::string resolvedIp;              // the address that the service located
  std::vector<CitySuggestion> cities;  // best guess first
  ResponseStatus status = ResponseStatus::OK;
  std::string error;
};

// A server's short answer about a city.
struct CitySnippet {
  static constexpr const char* typeName = "CitySnippet";
  static void Describe(engine::Members<CitySnippet>& members);

  std::vector<std::string> result;
  int32_t count = 0;
  std::string error;
};

}  // namespace corvantis
