// What units do about the city fire and its water without being told.
#pragma once
#include <memory>

#include "engine/base/math.h"

namespace corvantis {

class CityFire;
class ITask;
class Unit;

namespace FireReactions {

// From now on, after each step of the fire, units flee from burning cells, and idle ones fight those beside them.
void Follow(CityFire& fire);
// Returns false if the unit can't, or if no fire is beside it.
bool FightFireNearby(Unit& unit);
// Their glow reaches half a cell beyond them.
bool AreFlamesAt(engine::Vector3 place);
// What the player's click there asks of a unit: to fight the flames, or to drive to the place.
std::shared_ptr<ITask> OrderTo(Unit& unit, engine::Vector3 target);
// An engine to which flames close the way fights them until it is free, and then takes its orders up again.
void ClearTheWay(Unit& unit, engine::Vector3 target);
// Called each frame: a fire engine that stands at a shore fills its tank.
void DrawWater(Unit& unit);
// Whether the unit is on its way to water, or fills its tank.
bool FetchesWater(const Unit& unit);
// Whether it has anything to do at the city fire, now or later.
bool IsAtFire(const Unit& unit);
// Whether the unit fights the fire now. One that flees doesn't.
bool IsBusyWithFire(const Unit& unit);

}  // namespace FireReactions
}  // namespace corvantis
