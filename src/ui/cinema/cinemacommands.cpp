#include "ui/cinema/cinemacommands.h"

#include <stdexcept>

#include "engine/console/console.h"
#include "ui/cinema/audience.h"
#include "ui/cinema/cutscenes.h"

namespace corvantis {
namespace {

template <class View>
View& OfGame() {
  if (!View::instance) throw std::runtime_error("no game is running");
  return *View::instance;
}

}  // namespace

void AddCinemaCommands() {
  engine::Console& console = engine::Console::Current();
  Audience::pretended = false;
  console.Add("audience", "Shows the story's films and cut-scenes also where nobody watches.",
              [](bool present) { Audience::pretended = present; });
  console.Add("cutscene", "Plays a cut-scene, whatever the options say.",
              [](std::string name) { OfGame<Cutscenes>().RunCutscene(name, {}, true); });
}

}  // namespace corvantis
