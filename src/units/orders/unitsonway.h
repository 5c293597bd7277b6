// A scene's list of the units that were sent there and haven't arrived.
#pragma once

namespace corvantis {

class Scene;
class Unit;

void JoinUnitsOnWay(Scene& scene, Unit& unit);
// False where it wasn't on its way. The scene may be null.
bool LeaveUnitsOnWay(Scene* scene, Unit& unit);

}  // namespace corvantis
