/*
 * Starts the game: reads the options, sets up the application and runs it with a callback that
 * prepares the first scene. An exception that reaches main is printed to the error stream and
 * gives exit code 1.
 */
#include <exception>
#include <iostream>
#include <span>
#include <stdexcept>
#include <string>

#include "engine/app/application.h"
#include "engine/app/largepages.h"
#include "engine/app/standardstreams.h"
#include "engine/console/consolewindow.h"
#include "flow/appinit.h"
#include "flow/gameflow.h"
#include "flow/playeroptions.h"
#include "flow/scenes.h"
#include "mods/startrecord.h"
#include "tutorials/tutorialmanager.h"
#include "ui/menus/splash/splashscreen.h"

int main(int count, char** arguments) try {
  engine::SecureStandardStreams();
  // Skips the program's name, which takes a count of at least 1.
  const auto options = engine::ApplicationOptions::Parse(std::span(arguments, count).subspan(1));
  // Answered before the application is created, so asking for the version starts no game.
  if (options.version) {
    std::cout << "Corvantis " GAME_VERSION "\n";
    return 0;
  }
  engine::UseLargePages();
  engine::Application application("Corvantis", GAME_VERSION, options);
  // Set before Run, and true only when the options name nothing to run.
  corvantis::TutorialManager::hearsSignals = options.run.empty();
  return application.Run([] {
    corvantis::RequireLayouts();
    engine::ConsoleWindow::Create();
    corvantis::StartRecord::Begin();
    corvantis::AppInit::OnBeforeSceneLoadRuntimeMethod();
    // This step reports failure as text and not by throwing. It is turned into an exception here,
    // so that neither the player's options nor the scenes are set up after a failed start.
    const std::string& failure = corvantis::AppInit::instance->ErrorOnBeforeSceneLoadRuntimeMethod;
    if (!failure.empty()) throw std::runtime_error(failure);
    corvantis::ApplyPlayerOptionsAtStart();
    corvantis::DefineScenes();
    corvantis::SplashScreen::Open();
  });
} catch (const std::exception& failure) {
  std::cerr << failure.what() << "\n";
  return 1;
}
