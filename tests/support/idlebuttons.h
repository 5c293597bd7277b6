// Buttons that nobody listens to: to the player the game seems to have stopped.
#pragma once
#include <stdexcept>
#include <typeinfo>

#include "engine/scene/sceneobject.h"
#include "engine/scene/world.h"
#include "engine/ui/controls/button.h"

inline void ExpectNoIdleButton() {
  for (const engine::Button* button : engine::World::Current().FindAll<engine::Button>())
    if (typeid(*button) == typeid(engine::Button) && button->IsActive() && !button->Clicked.HasSubscribers()) {
      const engine::SceneObject* parent = button->Object().Parent();
      throw std::runtime_error("Nothing happens when the button " + (parent ? parent->name + "/" : "") +
                               button->Object().name + " is clicked: subscribe to its Clicked, or take it away");
    }
}
