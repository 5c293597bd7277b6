// The program without a window, and a player who points and clicks.
#pragma once
#include <stdexcept>
#include <string>

#include "engine/ui/rectangle.h"
#include "engine/ui/text.h"
#include "support/headlessgame.h"

class PlayedGame : public HeadlessGame {
 public:
  using HeadlessGame::HeadlessGame;

  void Frames(int count) {
    while (count-- > 0) application.Frame();
  }
  void Wait(double seconds) { Frames(static_cast<int>(seconds * 60 + 0.5)); }

  // By the names of elements.
  bool Shows(const std::string& name) const { return application.world.FindObject(name); }
  engine::SceneObject& Shown(const std::string& name) const {
    if (!Shows(name)) throw std::runtime_error("nothing named " + name + " is shown");
    return *application.world.FindObject(name);
  }
  std::string TextOf(const std::string& name) const { return Shown(name).GetInChildren<engine::Text>()->GetText(); }
  engine::Rect PlaceOf(const std::string& name) const { return engine::Rectangle::Of(Shown(name))->OnScreen(); }
  void Click(const std::string& name) {
    application.input.MoveMouse(PlaceOf(name).Center());
    application.console.Run("click");
    Frames(2);
  }
  void Press(int key) {
    application.console.Run("key " + std::to_string(key));
    Frames(2);
  }
};
