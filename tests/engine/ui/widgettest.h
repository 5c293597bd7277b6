// Interfaces with the game's own styles, and a player who points, clicks and types.
#pragma once
#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/ui/controls/taborder.h"
#include "engine/ui/interfacetest.h"
#include "support/datafolder.h"

namespace engine {

class WidgetTest : public InterfaceTest {
 protected:
  WidgetTest() {
    std::filesystem::copy(DataFolder() / "layouts", folder.Path(),
                          std::filesystem::copy_options::overwrite_existing | std::filesystem::copy_options::recursive);
    input.Add(Canvas::Surface());
    input.KeyLeft.Add(&listener_, HearLeftKey);
  }
  ~WidgetTest() override { input.Focus(nullptr); }

  template <class T>
  T& Part(const std::string& name) {
    return *canvas->Find(name)->Get<T>();
  }
  void Frame(double seconds = 0.02) {
    TheClock().Advance(seconds);
    input.Update();
    InterfaceTest::Frame();
  }
  // Long enough for every movement to end.
  void Rest() {
    for (int i = 0; i < 30; ++i) Frame();
  }

  // In pixels from the upper left corner.
  void PointAt(float x, float y) {
    input.MoveMouse({x, 1080 - y});
    Frame();
  }
  void Point(const std::string& name) {
    const Vector2 middle = Get(name).OnScreen().Center();
    PointAt(middle.x, 1080 - middle.y);
  }
  void Press(bool down) {
    input.PressButton(PointerButton::LEFT, down);
    Frame();
  }
  void Click(const std::string& name) {
    Point(name);
    Press(true);
    Press(false);
  }
  void Type(std::string_view text) {
    input.EnterText(text);
    Frame();
  }
  // One after the other; keys held meanwhile come first.
  void Keys(std::initializer_list<int> typed, std::initializer_list<int> held = {}) {
    for (const int key : held) input.PressKey(key, true);
    for (const int key : typed) {
      input.PressKey(key, true);
      input.PressKey(key, false);
    }
    for (const int key : held) input.PressKey(key, false);
    Frame();
  }
  std::string HasKeyboard() { return input.Focused() ? input.Focused()->Object().name : ""; }

  Input input;

 private:
  Subscriber listener_;
};

}  // namespace engine
