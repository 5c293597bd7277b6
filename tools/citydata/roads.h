// The road network of an extract: ways cut at their junctions.
#pragma once
#include <string>
#include <vector>

#include "citydata/extract.h"

namespace citydata {

// Smaller numbers are bigger roads. The game tells highways (below 20), major roads (below 30) and the
// rest apart by them, links classes of 35 and more only inside districts and forgets those above 45.
enum RoadClass : int16_t {
  OFFROAD = -50,
  MOTORWAY = 11,
  MOTORWAY_LINK = 12,
  TRUNK = 13,
  TRUNK_LINK = 14,
  PRIMARY = 15,
  PRIMARY_LINK = 16,
  SECONDARY = 21,
  SECONDARY_LINK = 22,
  TERTIARY = 31,
  TERTIARY_LINK = 32,
  RESIDENTIAL = 41,
  UNCLASSIFIED = 43,
  LIVING_STREET = 44,
  SERVICE = 45,
};

struct Road {
  int64_t id = 0;
  int64_t source = 0, target = 0;  // ids of the nodes at the ends of the line
  int16_t roadClass = 0;
  bool isOneWay = false, isBridge = false;
  bool isNumbered = false;  // the name is only a number, such as B 96
  std::string name;
  std::vector<int64_t> nodes;
  Path line;
};

// No road ends where it begins, and no two roads join the same two junctions. Ways for walking and
// forestry are off-road; of these only the ones close to a park count.
std::vector<Road> MakeRoads(const Extract& extract, const std::vector<Point>& parks);

// Streets from each of which a unit can drive to each other one.
using Network = std::vector<Road>;
// The largest first.
std::vector<Network> NetworksOf(const std::vector<Road>& roads);

Path StartsOf(const std::vector<Road>& roads);

// Roads without a name take that of the nearest named road they lead to, as addresses do.
void NameAccessRoads(std::vector<Road>& roads);
// Those that are left take the name of the village or suburb around them.
void NameAfterPlaces(const Extract& extract, std::vector<Road>& roads);

}  // namespace citydata
