#pragma once
#include <span>
#include <vector>

#include "map/roads/osmroutes.h"

namespace corvantis {

// The separate road networks that a city's districts lie in. For any thread.
class FloodFillGroup {
 public:
  struct FloodFill {
    OsmRoutes MaxConnectedGraph;    // the whole network, in the order of the routes
    std::vector<size_t> Districts;  // their places in the list of districts, rising
  };

  // A district lies in the network of its first road, which is one of the routes; null: it has none and lies in none.
  FloodFillGroup(const OsmRoutes& routes, std::span<const OsmRoute* const> firstRoadOfDistricts);

  std::vector<FloodFill> FloodFills;  // in the order of their first districts

  // Without the networks that no district lies in.
  OsmRoutes GetAllRoads() const;
};

}  // namespace corvantis
