#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "map/records/cityclimate.h"
#include "map/records/countryincidents.h"
#include "map/records/countryraces.h"

namespace citydata {

struct DistrictSettings {
  static constexpr const char* typeName = "DistrictSettings";
  static void Describe(engine::Members<DistrictSettings>& members);

  std::string name;
  std::vector<std::string> suburbs;  // places of the map that belong to it, besides the one of its own name
  int32_t stage = -1;                // of the career, from which on it is played
  // For a district that is no place of the map.
  int64_t id = 0;
  double longitude = 0, latitude = 0;
};

// What a person tells about a city. Whatever is left out is found in the extract, or guessed.
struct CitySettings {
  static constexpr const char* typeName = "CitySettings";
  static void Describe(engine::Members<CitySettings>& members);

  std::string name;
  std::string isoCode, country, region;
  int64_t boundary = 0;  // the relation that the city lies in
  int32_t population = 0;
  std::vector<DistrictSettings> districts;
  std::vector<DistrictSettings> leftOut;  // land that the city does without
  corvantis::CountryRaces races{.white = 0, .afam = 0, .asian = 0};
  std::vector<corvantis::CountryIncidents> countryIncidents;
  corvantis::CityClimate climate;

  bool isAskedFor = false;   // by its name, so that no other town will do
  std::string fileName;      // of the extract, without endings: a hint at the name
  std::string otherNames;    // of the city in other languages, a line each
  std::string otherCountry;  // where the country is only a guess: the next likely one
};

}  // namespace citydata
