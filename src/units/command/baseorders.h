// The player's orders that need no place on the map.
#pragma once

namespace corvantis {

class Unit;

// To the nearest station of its service. The army has none.
bool HasBase(const Unit& unit);
void GoToBase(Unit& unit);
// One that fights the city fire comes back to it, and what is queued stays.
void RefillWater(Unit& unit);
void Deploy(Unit& unit);
// From now on it patrols whenever it has nothing else to do, or no longer.
void SetPatrolling(Unit& unit, bool on);

}  // namespace corvantis
