/*
 * Shows the flag for a two-letter country code, or a default flag when the code has no sprite.
 */
#include "ui/menus/countryflag.h"

#include "catalogue/assets/assettablelibrary.h"
#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/text/utf8.h"
#include "engine/ui/graphics/image.h"

namespace corvantis {

void CountryFlag::Describe(engine::Members<CountryFlag>& m) {
  m.Base<Component>()("flagIcon", &CountryFlag::flagIcon_)("defaultFlag", &CountryFlag::defaultFlag_);
}
REGISTER_TYPE(CountryFlag);

void CountryFlag::Show(std::string_view iso) {
  const std::string name = engine::ToLower(std::string(iso));
  // The length is tested first, so an empty or longer text is never looked up. "DE" is looked up
  // as "de".
  const bool isKnown = name.size() == 2 && AssetTableLibrary::instance->stringToSprite.SpriteContains(name);
  if (isKnown) flagIcon_->SetSprite(name);
  flagIcon_->Object().SetActive(isKnown);
  defaultFlag_->SetActive(!isKnown);
}

}  // namespace corvantis
