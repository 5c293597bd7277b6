#include "ui/cinema/audience.h"

#include "config/config.h"
#include "config/playerconfig.h"
#include "engine/app/application.h"

namespace corvantis {

bool Audience::IsPresent() { return pretended || !engine::Application::Current()->Options().IsUnwatched(); }
bool Audience::WantsFilms() { return IsPresent() && Config::instance().playerConfig.options.gameplay.runCutscenes; }
bool Audience::WantsCaptions() { return Config::instance().playerConfig.options.gameplay.showCaptionsInCutscenes; }

}  // namespace corvantis
