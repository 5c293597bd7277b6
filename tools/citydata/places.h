// Buildings with their addresses, and the places that the game knows by type.
#pragma once
#include <string>
#include <vector>

#include "citydata/extract.h"

namespace citydata {

struct Building {
  int64_t id = 0;
  Paths rings;
  double height = 0;  // metres
  std::string address, amenity;
};

// Houses and halls; sheds, garages and roofs are left out.
std::vector<Building> FindBuildings(const Extract& extract);

struct Place {
  int64_t id = 0;
  std::string type, name;
  bool isBuilding = false;
  Path outline;  // or a single point
};

std::vector<Place> FindPlaces(const Extract& extract);

}  // namespace citydata
