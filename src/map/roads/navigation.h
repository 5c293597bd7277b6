// What the game asks of the roads of a RoadGraph.
#pragma once
#include <span>
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

class NavConnection;
struct CityPointNode;

namespace Navigation {

// Dear as only the wrong way is. Very short roads escape it: NavConnection::IsWrongWay knows for certain.
bool IsOneWay(const NavConnection& way);
// The first road that leads back; of two roads between the same junctions it may be the other one.
NavConnection* GetReverseRoad(const NavConnection& road);

// Its nodes in the order of travel, both junctions included.
std::vector<CityPointNode*> FollowConnection(const NavConnection& road);
// The ends of so many equal pieces.
std::vector<engine::Vector3> SplitRoad(const NavConnection& road, float count);
// A point after every `segmentLength` along the line.
std::vector<engine::Vector3> SplitRoad(std::span<const engine::Vector3> line, float segmentLength);

// So many cars more, spread over the road's cells, until these are full.
void IncreaseCongestion(NavConnection& road, float cars);
// So many fewer, until they are empty.
void DecreaseCongestion(NavConnection& road, float cars);

struct SplitResult {
  std::vector<NavConnection*> backbone;               // the classes below the threshold
  std::vector<std::vector<NavConnection*>> division;  // the other roads, as the backbone parts them
};
SplitResult SplitRoutingByClass(std::span<NavConnection> roads, int classThreshold);

}  // namespace Navigation
}  // namespace corvantis
