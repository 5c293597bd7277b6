// The player's orders to a place on the map.
#pragma once
#include "engine/base/math.h"

namespace corvantis {

class Scene;

namespace MapOrders {

// Whether a left click sends the selection. With Ctrl it only chooses who is selected.
bool LeftClickSends();
// The one whose mark or foot lies there, or so close that nobody would aim at the ground between. Null: open ground.
Scene* SceneAt(engine::Vector2 screen);
// Sends the selected units to the ground, or to the scene that is meant by it.
void SendUnits(engine::Vector2 screen, engine::Vector3 ground);

}  // namespace MapOrders
}  // namespace corvantis
