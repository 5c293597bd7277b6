// The program without a window, and a player who points and clicks.
#pragma once
#include <stdexcept>
#include <string>

#include "engine/ui/elementpath.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/rectangle.h"
#include "support/headlessgame.h"
#include "support/idlebuttons.h"

class PlayedGame : public HeadlessGame {
 public:
  using HeadlessGame::HeadlessGame;

  void Frames(int count) {
    while (count-- > 0) application.Frame();
  }
  void Wait(double seconds) {
    const int rate = application.targetFrameRate > 0 ? application.targetFrameRate : 60;
    Frames(static_cast<int>(seconds * rate + 0.5));
  }

  // Elements by their names, or by paths such as "list/row#2" and "list/~a text" (engine/ui/elementpath.h).
  bool Shows(const std::string& name) const { return Find(name); }
  engine::SceneObject& Shown(const std::string& name) const {
    if (!Shows(name)) throw std::runtime_error("nothing named " + name + " is shown");
    return *Find(name);
  }
  std::string TextOf(const std::string& name) const { return Shown(name).GetInChildren<engine::Text>()->GetText(); }
  engine::Rect PlaceOf(const std::string& name) const { return engine::Rectangle::Of(Shown(name))->OnScreen(); }

  // These throw where the element is covered or off the screen, and Click where any button would do nothing. They take
  // the element as seen, however lately it has come.
  void PointAt(const std::string& name) {
    application.input.MoveMouse(engine::PlaceToPress(name));
    application.input.sight.Act();
    Frames(1);
  }
  void Click(const std::string& name) {
    ExpectNoIdleButton();
    application.input.MoveMouse(engine::PlaceToPress(name));
    application.input.sight.Act();
    application.console.Run("click");
    Frames(2);
  }
  void Hold(const std::string& name, double seconds = 1) {
    PointAt(name);
    application.console.Run("button true");
    Wait(seconds);
    application.console.Run("button false");
    Frames(2);
  }
  // Until it can be clicked.
  void WaitFor(const std::string& name) {
    RunUntil([&] { return engine::CanPress(name); });
  }
  void Press(int key) {
    application.console.Run("key " + std::to_string(key));
    Frames(2);
  }

 private:
  engine::SceneObject* Find(const std::string& name) const {
    if (name.find_first_of("/#~") == std::string::npos) return application.world.FindObject(name);
    const auto found = engine::FindElements(name);
    return found.empty() ? nullptr : found.front();
  }
};
