#pragma once

namespace corvantis {

// One square of the city as the fire sees it.
struct FireCell {
  double fire = 0;
  double fuel = 0;
  double initEnergy = 0;  // still needed to light it; not above 0 once it has caught fire
  int extinguish = 0;     // units at work on it
  bool isBurning = false;
  bool fireSafe = false;
  bool hasRoad = false;  // a junction lies in it: fire enters only where units can
  bool isWater = false;
  bool evacSpawnable = false;     // a building whose people may still have to be led out
  bool burningSpawned = false;    // the fire has had its chance at the cars here
  bool somethingSpawned = false;  // it has brought an incident here, and brings no other
  bool counted = false;           // towards the damage of a scene
};

}  // namespace corvantis
