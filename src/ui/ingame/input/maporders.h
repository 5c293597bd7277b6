// The player's orders to a place on the map.
#pragma once
#include <vector>

#include "engine/base/math.h"
#include "engine/base/ref.h"

namespace corvantis {

class Scene;
class Unit;

namespace MapOrders {

// Whether a left click sends the selection. With Ctrl it only chooses who is selected.
bool LeftClickSends();
// The one whose mark or foot lies there, or so close that nobody would aim at the ground between. Null: open ground.
Scene* SceneAt(engine::Vector2 screen);
// Sends the selected units to the ground, or to the scene that is meant by it.
void SendUnits(engine::Vector2 screen, engine::Vector3 ground);
// Who is sent away is no longer selected: the next click, which may only be meant to look, would turn them back.
void LetGo(std::vector<engine::Ref<Unit>> sent);

}  // namespace MapOrders
}  // namespace corvantis
