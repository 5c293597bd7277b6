// What units do about the city fire and its water without being told.
#pragma once

namespace corvantis {

class CityFire;
class Unit;

namespace FireReactions {

// From now on, after each step of the fire, units flee from burning cells, and idle ones fight those beside them.
void Follow(CityFire& fire);
// False where it can't, or none is there.
bool FightFireNearby(Unit& unit);
// Each frame: an engine that stands at a shore fills its tank.
void DrawWater(Unit& unit);
// It fights it; who flees doesn't.
bool IsBusyWithFire(const Unit& unit);

}  // namespace FireReactions
}  // namespace corvantis
