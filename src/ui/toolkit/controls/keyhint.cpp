#include "ui/toolkit/controls/keyhint.h"

#include "config/config.h"
#include "config/playerconfig.h"
#include "core/text/lxmanager.h"
#include "engine/base/type.h"
#include "engine/data/path.h"
#include "engine/input/sdlkeys.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/graphics/text.h"

namespace corvantis {

std::string KeyLabel(int key) {
  const std::string name = engine::KeyName(key);
  std::string translated;
  return LXManager::TryGet("text.options.key." + name, translated) ? translated : name;
}

void KeyHint::Describe(engine::Members<KeyHint>& m) { m.Base<Component>()("binding", &KeyHint::binding_); }
REGISTER_TYPE(KeyHint);

void KeyHint::Refresh() {
  ControlsOptions& controls = Config::instance().playerConfig.options.controls;
  Object().Get<engine::Text>()->SetText(KeyLabel(std::stoi(engine::TextAt(engine::Value::Of(controls), binding_))));
}

}  // namespace corvantis
