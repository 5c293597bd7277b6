/*
 * Plays the game by itself from the command line: it parses the options, starts the application
 * and its scenes, then hands over to the autoplayer, which reports to standard output.
 */
#include <iostream>

#include "devtools/autoplay/autoplay.h"
#include "engine/app/application.h"
#include "flow/appinit.h"
#include "flow/gameflow.h"

int main(int count, char** arguments) try {
  // The first argument is the program's own name, so parsing begins with the second.
  const auto options = corvantis::AutoplayOptions::Parse(std::span(arguments, count).subspan(1));
  // The saves of whoever plays on this machine are not to be touched.
  if (options.application.userData.empty())
    throw std::invalid_argument("Start it by tools/autoplay, or give --user-data.");
  engine::SetTerminalLogLevel(engine::LogLevel::WARNING);
  engine::Application application("Corvantis", GAME_VERSION, options.application);
  corvantis::AppInit::OnBeforeSceneLoadRuntimeMethod();
  corvantis::DefineScenes(corvantis::Screens::NONE);
  corvantis::Autoplay(application, options, std::cout).Play();
} catch (const std::exception& failure) {
  std::cerr << failure.what() << "\n";
  return 1;
}
