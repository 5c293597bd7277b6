#include "ui/menus/loading/tiplibrary.h"

#include "engine/data/shipped.h"

namespace corvantis {

void TipDefinition::Describe(engine::Members<TipDefinition>& m) {
  m("id", &TipDefinition::id)("video", &TipDefinition::video);
}

void TipLibrary::Describe(engine::Members<TipLibrary>& m) {
  m("tips", &TipLibrary::tips).XmlFlat().XmlItem<TipDefinition>("tip");
}

TipLibrary TipLibrary::Shipped() { return engine::ReadShipped<TipLibrary>("Films/tips.xml"); }

}  // namespace corvantis
