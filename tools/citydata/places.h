// Buildings with their addresses, and the places that the game knows by type.
#pragma once
#include <string>
#include <vector>

#include "citydata/addresses.h"
#include "citydata/extract.h"

namespace citydata {

struct Building {
  int64_t id = 0;
  Paths rings;
  double height = 0;  // metres
  Address address;
  std::string amenity;
  bool isMadeUp = false;
};

// Houses and halls; sheds, garages and roofs are left out. A block with several addresses is there once for each.
std::vector<Building> FindBuildings(const Extract& extract);

struct Place {
  int64_t id = 0;
  std::string type, name;
  bool isBuilding = false;
  Path outline;     // or a single point
  Address address;  // in place of a name
};

std::vector<Place> FindPlaces(const Extract& extract);

}  // namespace citydata
