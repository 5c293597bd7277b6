// What units do about the city fire and its water without being told.
#pragma once

namespace corvantis {

class CityFire;
class Unit;

namespace FireReactions {

// After each step of the fire: it flees from a burning cell, and if idle it fights those beside it.
void FeelFire(Unit& unit, CityFire& fire);
// False where it can't, or none is there.
bool FightFireNearby(Unit& unit);
// Each frame: an engine that stands at a shore fills its tank.
void DrawWater(Unit& unit);
// It fights it; who flees doesn't.
bool IsBusyWithFire(const Unit& unit);

}  // namespace FireReactions
}  // namespace corvantis
