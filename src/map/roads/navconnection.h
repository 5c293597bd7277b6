#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "map/iobjectonmap.h"
#include "map/paths/citypointnode.h"

namespace corvantis {

// One direction of a road between two junctions. It belongs to the RoadGraph, as does everything it points at;
// who keeps one holds it by RoadGraph::Share.
class NavConnection : public IObjectOnMap {
 public:
  static constexpr int LAST_MOTORWAY_CLASS = 12, FIRST_MINOR_CLASS = 30;

  int64_t id = 0;          // the route's, so the same in both directions
  bool isReverse = false;  // from the route's target to its source
  bool isOneWay = false;   // the route's flag, so the same in both directions
  NavNode* from = nullptr;
  NavNode* to = nullptr;
  std::span<CityPointNode> interiorNodes;  // the bends, in the route's order whichever the direction
  uint32_t cost = 0;
  int16_t roadClass = 0;
  float lengthM = 0;
  bool boundary = false;  // crosses the edge of the map
  std::optional<int64_t> districtId;
  std::string name;  // the street with a house number; empty where it has no name

  std::vector<float> congestion;  // cars in each started 200 m
  float roadCapacity = 0;         // cars in a jam
  bool ignoreForTraffic = false;  // jams don't spread to it

  bool IsWrongWay() const { return isOneWay && isReverse; }
  bool IsMinor() const { return roadClass >= FIRST_MINOR_CLASS; }

  engine::Vector3 GetPoint() const override;  // where it ends
  std::string GetAddress() const override { return name; }
  std::string GetName() const override { return name; }
};

}  // namespace corvantis
