/*
 * Gathers one function for each light, solid and display it finds, which remembers the full value
 * and sets a share of it. MembersChanged calls them all with the level.
 */
#include "engine/space/dimmer.h"

#include "engine/scene/sceneobject.h"
#include "engine/space/display.h"
#include "engine/space/light.h"
#include "engine/space/solid.h"

namespace engine {
namespace {

template <class T, class Amount>
void AddLamps(const SceneObject& below, std::vector<std::function<void(float)>>& lamps, Amount amount) {
  for (T* found : below.GetAllInChildren<T>(true))
    lamps.push_back([lamp = Ref<T>(found), full = amount(*found), amount](float level) {
      // Multiplies the remembered value, not the current one, so going to 0 and back to 1 restores
      // the lamp.
      if (lamp) amount(*lamp) = full * level;
    });
}

}  // namespace

void Dimmer::Describe(Members<Dimmer>& m) { m.Base<Component>()("level", &Dimmer::level_); }
REGISTER_TYPE(Dimmer);

void Dimmer::FindLamps() {
  AddLamps<Light>(Object(), lamps_, [](Light& light) -> float& { return light.strength; });
  AddLamps<Solid>(Object(), lamps_, [](Solid& solid) -> float& { return solid.glow; });
  AddLamps<Display>(Object(), lamps_, [](Display& display) -> float& { return display.color.a; });
}

void Dimmer::MembersChanged() {
  // Searching again after dimming would take dimmed values for full ones. While nothing is found,
  // each change searches anew.
  if (lamps_.empty()) FindLamps();
  for (const auto& lamp : lamps_) lamp(level_);
}

}  // namespace engine
