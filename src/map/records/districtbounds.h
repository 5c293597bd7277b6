#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/geo/bbox.h"
#include "engine/base/type.h"
#include "map/records/countryincidents.h"
#include "map/records/countryraces.h"

namespace corvantis {

class OsmPolygon;

// One district of a city as the districts files and the web service tell it.
class DistrictBounds {
 public:
  static constexpr const char* typeName = "DistrictBounds";
  static void Describe(engine::Members<DistrictBounds>& members);

  int64_t id = 0;
  std::string name;
  std::string isoCode, country, region;
  std::string city;  // the id of the installed city whose map it lies on; empty: the servers have it
  float lon = 0, lat = 0;
  std::optional<int32_t> population;
  std::string intName;                              // international
  std::vector<std::shared_ptr<OsmPolygon>> bounds;  // Web-Mercator metres
  Bbox bbox;
  float sqrKm = 0;
  int32_t roads = 0;
  float percBuisness = 0, percIndustrial = 0, percPark = 0, percResidential = 0;
  std::vector<IncidentPopularityOverride> popularities;
  CountryRaces races;

  // The international name, if there is one.
  const std::string& Name() const { return intName.empty() ? name : intName; }
  void SetName(std::string newName) { name = std::move(newName); }

  // What it costs to take on the district; computed once, unless set.
  int CareerPoints() const;
  void SetCareerPoints(int points) { careerPoints_ = points; }

  // "buisness", "industrial", "park", "residential" or "mixed"; found once.
  const std::string& DistrictTypeID() const;
  // The type's name for players.
  std::string DistrictType() const;

 private:
  mutable std::optional<int> careerPoints_;
  mutable std::string districtTypeID_;
};

}  // namespace corvantis
