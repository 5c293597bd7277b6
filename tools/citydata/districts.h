// The districts of a city, grown from the centres of its suburbs.
#pragma once
#include <set>
#include <string>
#include <vector>

#include "citydata/extract.h"
#include "citydata/grid.h"
#include "citydata/roads.h"

namespace citydata {

inline constexpr int ROADS_TO_START_ON = 500;  // a first district has more

struct Suburb {
  Point center;
  int district = -1;  // the position of the district that it belongs to; -1: one next to it
  int64_t id = 0;
  std::string name = {};
  bool isLeftOut = false;  // its district is none of the city's
  bool isStation = false;  // only its name, for want of a place
};

struct District {
  Suburb heart;  // gives it its id and name
  Paths rings;   // outlines and holes
  int roads = 0;
  std::set<int> neighbours;  // positions of those to which a road leads
};

struct Districts {
  Grid grid;
  std::vector<int> cells;  // the position in the list of the district that each cell belongs to, or -1
  std::vector<District> list;
  int mostRoads = 0;  // of all regions that have too few for a district
};

// Suburbs that belong to no district yet join the one to which most roads lead, the smallest first. Where none belongs
// to any, they join each other until each has enough roads to start on, or in the country until each has a few.
Districts GrowDistricts(const Extract& extract, const std::vector<Road>& roads, const Paths& outline,
                        const std::vector<Suburb>& suburbs);

inline constexpr int NO_STAGE = -1;  // of a district that no campaign reaches

// The stage of a career for each district: the first lies around that point, each further one around those before.
std::vector<int> StagesOutward(const std::vector<District>& districts, Point center);

}  // namespace citydata
