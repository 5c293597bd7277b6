// The films that fill the screen: data/Films/<name>.ogv upright, <name>_LandScape.ogv otherwise, and the sound
// Audio/Films/<name>.
#pragma once
#include <filesystem>
#include <string>

#include "engine/base/routine.h"

namespace engine {
class VideoPlayer;
}

namespace corvantis {

// In the form of the screen, whatever the name's case; empty where there is none.
std::filesystem::path FindFilm(const std::string& name);
// A film that FindFilm gave. Returns once it runs; one that isn't ready within some seconds is given up, and so is
// over.
engine::Routine StartFilm(engine::VideoPlayer& player, std::filesystem::path film);

}  // namespace corvantis
