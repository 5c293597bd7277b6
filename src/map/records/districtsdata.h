#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/geo/bbox.h"
#include "engine/base/type.h"
#include "map/records/cityclimate.h"
#include "map/records/countryincidents.h"
#include "map/web/responsestatus.h"

namespace corvantis {

class DistrictBounds;
class OsmPolygon;

// A city and its districts.
class DistrictsData {
 public:
  static constexpr const char* typeName = "DistrictsData";
  static void Describe(engine::Members<DistrictsData>& members);

  struct DistrictsDataStage {
    static constexpr const char* typeName = "DistrictsDataStage";
    static void Describe(engine::Members<DistrictsDataStage>& members);

    std::vector<int64_t> list;  // ids of districts
  };

  std::string name;
  std::string otherNames;  // what other languages call it, a line each
  bool bigCity = false;
  Bbox bbox;                                               // Web-Mercator metres; all zero: not told
  std::vector<std::shared_ptr<OsmPolygon>> initialBounds;  // the area that was first asked for
  std::optional<int64_t> initialId;
  CityClimate climate;
  float lat = 0, lon = 0;
  std::vector<std::shared_ptr<DistrictBounds>> areas;
  std::vector<CountryIncidents> countryIncidents;
  bool fake = false;                                // the areas are no real districts
  std::vector<DistrictsDataStage> stagesDistricts;  // what becomes available at each stage of a career
  ResponseStatus status = ResponseStatus::OK;
  std::string error;

  // The name in the player's language, where there is one.
  std::string LocalizedName() const;
  // The same city with these districts alone, as a game is played on it.
  std::shared_ptr<DistrictsData> WithAreas(std::vector<std::shared_ptr<DistrictBounds>> chosen) const;
  // For what was read from outside: throws std::invalid_argument where districts or their outlines are missing.
  void Check() const;
};

}  // namespace corvantis
