/*
 * Lists a Symbol's two members by name, the icon as required in XML.
 */
#include "core/graphics/symbol.h"

#include "engine/base/type.h"

namespace corvantis {

void Symbol::Describe(engine::Members<Symbol>& m) { m("icon", &Symbol::icon).XmlRequired()("color", &Symbol::color); }

}  // namespace corvantis
