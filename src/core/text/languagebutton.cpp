/*
 * Ties a button's click to a change of language through LXManager.
 */
#include "core/text/languagebutton.h"

#include "core/audio/buttonassignment.h"
#include "core/text/lxmanager.h"
#include "engine/base/log.h"
#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/controls/button.h"

namespace corvantis {

void LanguageButton::Describe(engine::Members<LanguageButton>& m) { m.Base<Component>()("key", &LanguageButton::key); }
REGISTER_TYPE(LanguageButton);

void LanguageButton::Started() {
  // The handler holds this component's address, so it must not be called after the component is
  // gone.
  if (auto* button = Object().Get<engine::Button>()) ButtonAssignment::Assign(*button, [this] { ChooseLanguage(); });
}

void LanguageButton::ChooseLanguage() const {
  engine::Log("CHANGING LANGUAGE TO " + key);
  LXManager::SetCurrentLocSet(key);
  // SetCurrentLocSet returns nothing; a code without a file shows only in that the current
  // language is another one.
  if (LXManager::CurrentLocSet() != key) engine::Log("Can't load language file");
}

}  // namespace corvantis
