// The player's orders that need no place on the map. A queued one comes behind what the unit has to do.
#pragma once

namespace corvantis {

class Unit;

// To the nearest station of its service. The army has none.
bool HasBase(const Unit& unit);
void GoToBase(Unit& unit, bool queued = false);
void RefillWater(Unit& unit, bool queued = false);
void Deploy(Unit& unit);
// From now on it patrols whenever it has nothing else to do, or no longer.
void SetPatrolling(Unit& unit, bool on);

}  // namespace corvantis
