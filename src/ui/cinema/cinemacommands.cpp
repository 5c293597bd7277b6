#include "ui/cinema/cinemacommands.h"

#include <stdexcept>

#include "engine/console/console.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "ui/cinema/audience.h"
#include "ui/cinema/cutscenes.h"
#include "ui/cinema/videomanager.h"
#include "ui/menus/credits/credits.h"
#include "ui/menus/splash/splashscreen.h"

namespace corvantis {
namespace {

template <class View>
View& OfGame() {
  if (!View::instance) throw std::runtime_error("no game is running");
  return *View::instance;
}

// Of the XML files in a folder of the data, without those that begin so.
std::vector<std::string> NamesIn(const char* folder, std::string_view except) {
  std::vector<std::string> names;
  for (const auto& file : engine::ListFiles(engine::GameFolders().data / folder, ".xml"))
    if (std::string name = file.stem(); !name.starts_with(except)) names.push_back(std::move(name));
  return names;
}

}  // namespace

std::vector<std::string> CutsceneNames() { return NamesIn("sequences", "credits_"); }

void AddCinemaCommands() {
  engine::Console& console = engine::Console::Current();
  Audience::pretended = false;
  console.Add("audience", "Shows the story's films and cut-scenes also where nobody watches.",
              [](bool present) { Audience::pretended = present; });
  console.Add("cutscene", "Plays a cut-scene, whatever the options say.",
              [](std::string name) { OfGame<Cutscenes>().RunCutscene(name, {}, true); });
  console.Add("film", "Plays a film of the story, likewise.",
              [](std::string name) { OfGame<VideoManager>().PlayVideo(name); });
  console.SetCompanion("cutscene", 0, CutsceneNames);
  console.SetCompanion("film", 0, [] { return NamesIn("Films", "tips"); });
  console.Add("splash", "Plays the opening film, which ends in the menu.", SplashScreen::Show);
  console.Add("credits", "Leaves the game without saving, and shows the credits.", Credits::ShowCreditsInMenu);
}

}  // namespace corvantis
