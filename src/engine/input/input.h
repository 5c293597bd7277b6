// What the player's devices did in this frame. The application feeds it; tests and scripts simulate it.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string_view>
#include <unordered_set>
#include <vector>

#include "engine/base/event.h"
#include "engine/input/pointer.h"
#include "engine/input/sight.h"

namespace engine {

// The integer codes that the configuration stores: ASCII for letters and digits.
namespace keys {
inline constexpr int BACKSPACE = 8, TAB = 9, RETURN = 13, ESCAPE = 27, SPACE = 32, DELETE = 127;
inline constexpr int KEYPAD_0 = 256, KEYPAD_MINUS = 269, KEYPAD_PLUS = 270, KEYPAD_ENTER = 271;
inline constexpr int UP = 273, DOWN = 274, RIGHT = 275, LEFT = 276, INSERT = 277, HOME = 278, END = 279;
inline constexpr int PAGE_UP = 280, PAGE_DOWN = 281, F1 = 282, F12 = 293;
inline constexpr int RIGHT_SHIFT = 303, LEFT_SHIFT = 304, RIGHT_CONTROL = 305, LEFT_CONTROL = 306;
inline constexpr int RIGHT_ALT = 307, LEFT_ALT = 308;
}  // namespace keys

// A component that takes the keyboard: a text field, or a button that Tab has reached.
class KeyboardTaker {
 public:
  virtual ~KeyboardTaker() = default;
  // The only keys it takes; the others stay with the game. None: it takes them all.
  virtual std::span<const int> Keys() const { return {}; }
  virtual void TextEntered(std::string_view) {}
  virtual void KeyTyped(int key) = 0;  // repeated while it is held
  virtual void KeyboardGained() {}
  virtual void KeyboardLost() {}
};

class Input {
 public:
  struct Touch {
    int pointer = 0;
    Vector2 position, delta;
    enum class Phase { BEGAN, MOVED, STATIONARY, ENDED } phase = Phase::BEGAN;
    bool isFinger = false;  // otherwise the mouse
  };

  static constexpr double DOUBLE_CLICK_SECONDS = 0.3;

  Input();
  ~Input();
  static Input& Current();

  // Keys. One that the focused component takes counts as not pressed here.
  bool IsKeyDown(int key) const;
  bool WasKeyPressed(int key) const;  // in this frame
  bool IsKeyboardTaken() const;       // all of it: a text is being entered
  bool IsWriting() const;             // and nobody has forgotten the caret there
  // Held keys, whoever has the keyboard.
  bool IsHeld(int key) const { return down_.contains(key); }
  // While a click is handled, these are as they were when the button went down, since a player often lets go of button
  // and key together.
  struct Modifiers {
    bool shift = false, control = false;
  };
  Modifiers HeldModifiers() const;
  bool IsShiftHeld() const { return HeldModifiers().shift; }
  bool IsControlHeld() const { return HeldModifiers().control; }
  // Runs `act` with the modifiers of an earlier press.
  void ActWith(Modifiers pressed, const std::function<void()>& act);

  // The mouse and touches, over canvases too. IsPointerOverCanvas tells whether a press was for one.
  Vector2 MousePosition() const { return mouse_; }
  bool IsButtonDown(PointerButton button) const;
  bool WasButtonPressed(PointerButton button) const;
  bool WasButtonReleased(PointerButton button) const;
  // In this frame another window took the mouse with a button down. That counts as released, but nothing is clicked
  // or dropped.
  bool WasMouseLost() const { return wasMouseLost_; }
  // Seconds from the press to the last frame that saw the button down; still known in the frame of the release. So a
  // long frame makes no long press of a short click.
  double HeldFor(PointerButton button) const;
  Vector2 Scroll() const { return scroll_; }
  const std::vector<Touch>& Touches() const { return touches_; }  // the mouse is one while its left button is down
  bool IsPointerOverCanvas(int pointer = 0) const;
  bool IsCanvasAt(Vector2 position) const;  // where a press would be for a canvas
  bool IsPointerInWindow() const;           // false until the mouse has first moved

  // Surfaces hear of the pointer while they live.
  void Add(const PointerSurface& surface);
  void Remove(const PointerSurface& surface);

  Sight sight;
  Event<Vector2> PressMissed;  // a press came too late: what it was meant for has just gone

  // Gives the keyboard to a component that is a KeyboardTaker; null takes it back.
  void Focus(Component* taker);
  Component* Focused() const { return focus_; }
  Event<int> KeyLeft;  // a key was pressed that no component takes
  // Asked before a focused control gets a key; who sets the answer leaves it to the game. Text fields keep theirs.
  Event<int, bool&> KeyWanted;
  // Called by a listener of KeyLeft to keep the press from everyone else. False if another has done so, or if the key
  // only repeats.
  bool ConsumeKey(int key) { return down_.insert(key).second; }

  // Fed by the window, by scripts and by tests; takes effect at the next Update.
  void MoveMouse(Vector2 position);
  void LeaveWindow();  // the mouse points at nothing until it moves again
  void PressButton(PointerButton button, bool down);
  void LoseMouse();
  void TurnWheel(Vector2 notches);
  void PressKey(int key, bool down);
  void SetStickyModifiers(Modifiers held);  // still count, though their keys were let go
  void EnterText(std::string_view text);
  void MoveTouch(int pointer, Vector2 position, bool down);
  bool simulateMouseWithTouches = true;  // the first touch also moves and presses the mouse

  // Once a frame, before the world: sends the pointer events. Each frame sees at most one press, with the mouse and the
  // keys as they were then; what followed it in a long frame waits for the next.
  void Update();

 private:
  struct Pointer;
  struct Target {
    SceneObject* object = nullptr;
    bool isOnCanvas = true;
    bool isMissed = false;  // what the player meant has just gone
  };
  // What a device did, kept until an Update tells of it.
  struct Fed {
    std::function<void()> tell;
    std::optional<Vector2> mouse = {};  // where it will be
    bool presses = false;
    bool isKey = false;
  };
  bool Waits(const Fed& fed) const;  // for the next frame, since this one has its click
  void TellFed();
  KeyboardTaker* TakerOf(int key) const;
  Pointer& GetPointer(int id);
  std::vector<PointerHit> FindHits(Vector2 position) const;
  void Hover(Pointer& pointer);
  Target FindTarget(const Pointer& pointer);
  Target FindOnCanvas(SceneObject* before, const Pointer& pointer) const;
  void Press(Pointer& pointer, PointerButton button);
  void Release(Pointer& pointer, PointerButton button);
  void Drag(Pointer& pointer, PointerButton button);
  void SendScroll(Vector2 notches);
  void UpdateTouches();

  std::vector<Fed> fed_;
  std::vector<std::unique_ptr<Pointer>> pointers_;
  std::vector<const PointerSurface*> surfaces_;
  std::vector<Touch> touches_;
  std::unordered_set<int> down_, pressed_, released_;  // keys, and mouse buttons as codes above all keys
  Vector2 mouse_, scroll_;
  std::optional<Modifiers> modifiers_;  // of the press that is acted on
  Modifiers sticky_;
  bool wasMouseLost_ = false;
  Ref<Component> focus_;
  Input* previous_ = nullptr;
};

}  // namespace engine
