#pragma once
#include <string>

namespace engine {
class Preferences;
}

namespace corvantis {

// What servers know this installation by. It is drawn when first asked for and says nothing about the machine.
std::string DeviceId(engine::Preferences& preferences);

}  // namespace corvantis
