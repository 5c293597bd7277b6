/*
 * Finds the shown name of a service by a key made from its enumerator: POLICE gives
 * "text.descriptions.objectType_police".
 */
#include "catalogue/objecttype.h"

#include "core/text/lxmanager.h"
#include "engine/text/utf8.h"

namespace corvantis {

std::string TranslatedType(ObjectType type) {
  return LXManager::Get("text.descriptions.objectType_" + engine::ToLower(engine::NameOf(type)));
}

}  // namespace corvantis
