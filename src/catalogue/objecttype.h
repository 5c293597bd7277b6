#pragma once
#include <string>

#include "engine/base/enumerators.h"

namespace corvantis {

// The service that a vehicle, a piece of gear or a person belongs to.
enum class ObjectType { NONE, POLICE, MEDICAL, FIRE, ARMY, DISPATCHER, CIVILIAN };
ENUMERATORS(ObjectType, NONE, POLICE, MEDICAL, FIRE, ARMY, DISPATCHER, CIVILIAN)

// Its name for players.
std::string TranslatedType(ObjectType type);

}  // namespace corvantis
