#pragma once
#include <string>

#include "engine/scene/world.h"

namespace corvantis {

// Nothing of a game may still listen once the player has left it: logs an error for each who does.
void VerifyHandlersInMenu(const std::string& scene, engine::LoadMode mode);

}  // namespace corvantis
