/*
 * Builds a text key by climbing from an object to the root of its tree and sets the text once,
 * when the component is created.
 */
#include "core/text/autointernationalize.h"

#include "core/text/lxmanager.h"
#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/graphics/text.h"

namespace corvantis {

void AutoInternationalize::Describe(engine::Members<AutoInternationalize>& m) { m.Base<Component>(); }
REGISTER_TYPE(AutoInternationalize);

std::string AutoInternationalize::GetKey(const engine::SceneObject& object) {
  std::string name = object.name;
  // Dots in a name stay, and read like a further level of the key.
  std::erase_if(name, [](char sign) { return sign == ' ' || sign == '(' || sign == ')'; });
  return object.Parent() ? GetKey(*object.Parent()) + "." + name : name;
}

void AutoInternationalize::Created() {
  // Without a text on the same object nothing happens.
  if (auto* text = Object().Get<engine::Text>()) text->SetText(LXManager::Get(GetKey(Object())));
}

}  // namespace corvantis
