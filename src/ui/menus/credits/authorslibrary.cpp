#include "ui/menus/credits/authorslibrary.h"

#include "engine/base/type.h"

namespace corvantis {

void CreditPerson::Describe(engine::Members<CreditPerson>& m) {
  using P = CreditPerson;
  m("name", &P::personName)("licence", &P::licence)("position", &P::positionKey)("icon", &P::icon);
}

void AuthorsLibrary::Describe(engine::Members<AuthorsLibrary>& m) {
  m("creditPersons", &AuthorsLibrary::creditPersons).XmlFlat().XmlItem<CreditPerson>("person");
  m("voiceoverAuthors", &AuthorsLibrary::voiceoverAuthors).XmlFlat().XmlItem<CreditPerson>("voice");
}

}  // namespace corvantis
