#pragma once
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "citydata/districts.h"
#include "citydata/extract.h"
#include "citydata/land.h"
#include "citydata/outline.h"
#include "citydata/places.h"
#include "citydata/roads.h"
#include "citydata/settings.h"
#include "map/data/citydata.h"
#include "map/records/districtsdata.h"

namespace citydata {

// Turns an extract into the records that the game reads.
class City {
 public:
  // Throws std::runtime_error where the settings don't fit the extract, or it has too few roads.
  City(const Extract& extract, const CitySettings& settings);

  const CitySettings& Settings() const { return settings_; }  // with all that was left out
  // Of each kind that incidents need and the game doesn't make up.
  std::vector<std::pair<std::string, int>> CountPlaces() const;
  Box SettledLand() const;  // around the houses of the districts, and all roads that a unit can be sent to
  int streetsOutside = 0;   // that can be reached, but belong to no district
  // What no road on the map joins to the city.
  struct CutOff {
    std::string place;  // a town, else its position
    bool isTown;
    size_t roads;
  };
  std::vector<CutOff> cutOff;
  struct FarDistrict {
    std::string name;
    double kilometers;  // that some squads drive to get there
  };
  std::vector<FarDistrict> FarDistricts() const;
  std::optional<StandIn> standIn;
  bool lacksNames = false;  // most of its streets
  Paths madeUpHouses;       // also those around the districts
  // `id` names the folder of its tiles.
  corvantis::DistrictsData MakeDistricts(const std::string& id) const;
  // Each shape stands in the tile that its middle lies in.
  std::shared_ptr<corvantis::CityData> MakeTile(int64_t column, int64_t row) const;

  TileRange tiles;  // around the districts

 private:
  struct Shares;
  void AddHouses(const Extract& extract);
  void FindRoads(const Extract& extract);
  void FindDistricts(const Extract& extract);
  void FindCutOff(const Extract& extract, const std::vector<Network>& networks, const Network& streets);
  int DistrictAt(Point at) const;  // its position in the list, or -1
  bool IsHere(Point at) const { return DistrictAt(at) >= 0; }
  bool IsDriven(const Road& road) const;  // whether a unit can be sent there
  int CountOutside(const std::vector<Road>& streets, const Paths& outline) const;
  std::vector<int> Stages() const;
  std::vector<Shares> CountShares() const;
  std::shared_ptr<corvantis::DistrictBounds> MakeDistrict(size_t index, const Shares& shares) const;

  CitySettings settings_;
  Point center_;
  std::vector<Building> buildings_;
  std::vector<Place> places_;
  std::vector<Area> sites_;  // of construction
  std::vector<Road> roads_;
  Districts districts_;
  LandMap land_;
};

}  // namespace citydata
