// How many cars a road holds, and how they slow those who drive on it.
#pragma once

namespace corvantis {

class NavConnection;

namespace TrafficCongestionUpdater {

// In a jam, on its one lane.
float RoadCapacityLimit(const NavConnection& road);
// In one of its cells.
float SegmentCapacityLimit(const NavConnection& road);

float CarsOn(const NavConnection& road);
bool IsFull(const NavConnection& road);
// From 0 on an empty road to 2 on a full one.
float GetConnectionCongestion(const NavConnection& road);
bool IsJammed(const NavConnection& road);
// In world units a second.
float ClampSpeedWithTraffic(const NavConnection& road, float speed, bool isSirenOn);

}  // namespace TrafficCongestionUpdater
}  // namespace corvantis
