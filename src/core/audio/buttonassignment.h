// How the screens wire their buttons, so that all of them sound and act alike.
#pragma once
#include <functional>

#include "engine/base/event.h"

namespace engine {
class Button;
}

namespace corvantis {

enum class ClickType { NONE, NORMAL, SHOW, HIDE, BUY };

class ButtonAssignment {
 public:
  // In the place of whatever the button did. A click runs the action, then the sound, then ButtonClicked.
  // The condition is asked after the action, for NORMAL and BUY.
  static void Assign(engine::Button& button, std::function<void()> action, ClickType type = ClickType::NORMAL,
                     std::function<bool()> playCondition = {});
  // Beside what it does already, and silent.
  static void AddAction(engine::Button& button, std::function<void()> action);
  static void AddFacilityAction(engine::Button& button);

  static inline engine::Event<ClickType> SoundAsked;  // of the menu's audio
  static inline engine::Event<> ButtonClicked;        // a selected drone is let go
};

}  // namespace corvantis
