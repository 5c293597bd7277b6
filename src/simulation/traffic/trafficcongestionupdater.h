// How many cars a road holds.
#pragma once

namespace corvantis {

class NavConnection;

namespace TrafficCongestionUpdater {

// In a jam, on its one lane.
float RoadCapacityLimit(const NavConnection& road);
// In one of its cells.
float SegmentCapacityLimit(const NavConnection& road);

}  // namespace TrafficCongestionUpdater
}  // namespace corvantis
