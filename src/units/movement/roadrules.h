// What paths, tracks and traffic mean to a vehicle.
#pragma once

namespace corvantis {

class NavConnection;
class VehicleType;
struct PathRules;

// False for none.
bool IsOffRoad(const NavConnection* road);
// What is left of its speed there, in world units a second. The road may be null.
float TopSpeedOn(const NavConnection* road, const VehicleType& vehicle, float speed, bool isSirenOn);
void SetOffroadPenalty(PathRules& rules, const VehicleType& vehicle);

}  // namespace corvantis
