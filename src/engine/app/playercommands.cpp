/*
 * Gives the console the commands with which a script plays: pointer, buttons, wheel, keys and text
 * go to the current Input, the waits to the running Script. A wait command doesn't block; it notes
 * on the script what has to come, and the script takes no further line until then. Where no script
 * runs, the waits do nothing.
 */
#include "engine/app/playercommands.h"

#include "engine/app/application.h"
#include "engine/app/script.h"
#include "engine/ui/elementpath.h"
#include "engine/ui/screen.h"

namespace engine {
namespace {

// When this runs out, the script logs what it waited for and fails.
constexpr double PATIENCE = 600;  // seconds

void LetPass(double seconds) {
  if (Script* script = Application::Current()->RunningScript()) script->Wait(seconds);
}

// The condition is asked again and again after this call has returned, so it holds its own copy of
// the path.
void WaitFor(std::string path) {
  if (Script* script = Application::Current()->RunningScript())
    script->WaitFor([path] { return CanPress(path); }, PATIENCE, path);
}

// A path that matches nothing counts as gone, so the wait ends at once where the element was never
// shown.
void WaitUntilGone(std::string path) {
  if (Script* script = Application::Current()->RunningScript())
    script->WaitFor([path] { return FindElements(path).empty(); }, PATIENCE, "the end of " + path);
}

// Who names an element has seen it.
void PointAt(std::string path) {
  Input::Current().MoveMouse(PlaceToPress(path));
  Input::Current().sight.Act();
}

void ClickWith(PointerButton button) {
  Input::Current().PressButton(button, true);
  Input::Current().PressButton(button, false);
}

// The script goes on when what the press brought up has come to rest, and the next press is no double click.
void Press(std::string path) {
  // Comes before the click, which lands wherever the pointer is.
  PointAt(std::move(path));
  ClickWith(PointerButton::LEFT);
  LetPass(0.35);
}

void TapKey(int key) {
  Input::Current().PressKey(key, true);
  Input::Current().PressKey(key, false);
}

}  // namespace

void AddPlayerCommands(Console& console) {
  console.Add("wait", "Lets so many seconds pass before the script's next command.", LetPass);
  console.Add("waitfor", "Lets time pass until this element is shown and not covered.", WaitFor);
  console.Add("waitgone", "Lets time pass until this element is no longer shown.", WaitUntilGone);
  console.Add("press", "Clicks an element: name, list/row#2, list/~text. Fails where it can't be reached.", Press);
  console.Add("point", "Moves the pointer to an element.", PointAt);
  console.Add("move", "Moves the pointer to a place on the screen, in pixels from the upper left.",
              [](float x, float y) {
                // Input counts y from the bottom: on a screen 900 pixels high, 100 from the top
                // becomes 800.
                Input::Current().MoveMouse({x, static_cast<float>(Screen::Current().size.y) - y});
              });
  console.Add("click", "Clicks where the pointer is.", [] { ClickWith(PointerButton::LEFT); });
  console.Add("rightclick", "Clicks there with the right button.", [] { ClickWith(PointerButton::RIGHT); });
  // Unlike click, this leaves the button as it was set, so that moves between true and false make
  // a drag.
  console.Add("button", "Presses (true) or lets go (false) the left button.",
              [](bool down) { Input::Current().PressButton(PointerButton::LEFT, down); });
  console.Add("wheel", "Turns the wheel by so many notches.", [](float notches) {
    Input::Current().TurnWheel({0, notches});
  });
  console.Add("key", "Presses and lets go a key, by its code.", TapKey);
  console.Add("type", "Enters text.", [](std::string text) { Input::Current().EnterText(text); });
}

}  // namespace engine
