/*
 * Builds a click as a chain of handlers on the button's Clicked event, added in the order they are
 * to run.
 */
#include "core/audio/buttonassignment.h"

#include "engine/ui/controls/button.h"

namespace corvantis {

void ButtonAssignment::Assign(engine::Button& button, std::function<void()> action, ClickType type,
                              std::function<bool()> playCondition) {
  // Without this, a button assigned twice would run both actions.
  button.Clicked.Clear();
  AddAction(button, std::move(action));
  // SHOW and HIDE sound whatever condition was passed, since a null one counts as true below.
  if (type == ClickType::SHOW || type == ClickType::HIDE) playCondition = nullptr;
  if (type != ClickType::NONE)
    AddAction(button, [type, playCondition] {
      if (!playCondition || playCondition()) SoundAsked(type);
    });
  AddFacilityAction(button);
}

void ButtonAssignment::AddAction(engine::Button& button, std::function<void()> action) {
  if (action) button.Clicked.Add(&button, std::move(action));
}

void ButtonAssignment::AddFacilityAction(engine::Button& button) {
  AddAction(button, [] { ButtonClicked(); });
}

}  // namespace corvantis
