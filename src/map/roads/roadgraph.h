#pragma once
#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "engine/base/routine.h"
#include "map/paths/pathgraph.h"
#include "map/roads/navconnection.h"
#include "map/roads/navnode.h"
#include "map/roads/osmroutes.h"

namespace corvantis {

class RoadLinks;

// The roads that units drive on, as the first graph of the PathFinder. Nothing in it moves once it is made.
class RoadGraph : public PathGraph, public std::enable_shared_from_this<RoadGraph> {
 public:
  // Tags of nodes. Off-road junctions and the bends between them have theirs from the start, and no others get it.
  static constexpr uint8_t ROAD = 0, RAIL = 1, OFFROAD = 2, ROAD_WITH_POLICE = CityPointNode::OVERLAY_TAG;

  // Links routes that have their world coordinates, within this call.
  static std::shared_ptr<RoadGraph> Create(const OsmRoutes& routes);
  // The same without holding up a frame. `result` is a variable of the routine that awaits this one.
  static engine::Routine Scan(OsmRoutes routes, std::shared_ptr<RoadGraph>& result);
  explicit RoadGraph(RoadLinks links);
  // That of the current path finder; null while no map is loaded.
  static RoadGraph* Current();

  std::span<NavNode> GetNavNodes() { return navNodes_; }
  // Forward, then reverse, route by route.
  std::span<NavConnection> GetNavConnections() { return navConnections_; }
  // A junction or a road to be kept: it keeps the whole graph.
  template <class Part>
  std::shared_ptr<Part> Share(Part& part) {
    return {shared_from_this(), &part};
  }

  // The nodes in a square of the ground with this side.
  std::vector<CityPointNode*> GetPointNodesForCubeTile(engine::Vector3 center, float magnitude);
  // Any node of the square that lies between the two distances, if possible one that fits, else any of all; null in an
  // empty one.
  CityPointNode* GetNerestRoadBetweanDistance(engine::Vector3 center, float squareWidth, float minDistance,
                                              float maxDistance,
                                              const std::function<bool(const CityPointNode&)>& fits = {});

 private:
  std::vector<NavNode> navNodes_;
  std::vector<NavConnection> navConnections_;
};

}  // namespace corvantis
