// Where and how a squad's unit starts on the map.
#pragma once
#include <memory>

namespace corvantis {

class CityArea;
class District;
class Location;
class Squad;
class VehicleType;

// The next station of its service in turn; failing that a road; failing that the origin.
std::shared_ptr<Location> FindStartingPointForSquad(const Squad& squad, const CityArea& city);
std::shared_ptr<Location> FindStartingPointForSquad(const Squad& squad, District& district);

// The share of the vehicle's acceleration that its driver gets out of it.
float DriverSkill(const Squad& squad);
// For the route search, of a vehicle that can leave the road at all.
int OffroadPenalty(const VehicleType& vehicle);

}  // namespace corvantis
