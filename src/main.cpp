#include <exception>
#include <iostream>
#include <span>

#include "engine/app/application.h"
#include "engine/console/consolewindow.h"
#include "ui/menus/startscreen.h"

int main(int count, char** arguments) try {
  const auto options = engine::ApplicationOptions::Parse(std::span(arguments, count).subspan(1));
  if (options.help || options.version) {
    std::cout << (options.help ? engine::ApplicationOptions::Help() : "Corvantis " VERSION "\n");
    return 0;
  }
  engine::Application application("Corvantis", VERSION, options);
  const auto start = [] {
    engine::ConsoleWindow::Create();
    corvantis::StartScreen::DefineScene();
  };
  return application.Run(start, corvantis::StartScreen::SCENE);
} catch (const std::exception& failure) {
  std::cerr << failure.what() << "\n";
  return 1;
}
