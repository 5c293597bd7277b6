// A scene's list of the units that were sent there and haven't arrived.
#pragma once
#include <string>

namespace corvantis {

class Scene;
class Unit;

// Writes into the scene's report who has sent the unit; nothing if `by` is empty.
void ReportSent(Scene& scene, const Unit& unit, const std::string& by);

void JoinUnitsOnWay(Scene& scene, Unit& unit);
// False where it wasn't on its way. The scene may be null.
bool LeaveUnitsOnWay(Scene* scene, Unit& unit);
// The same, and the scene's report tells it.
void TurnBack(Scene* scene, Unit& unit);

}  // namespace corvantis
