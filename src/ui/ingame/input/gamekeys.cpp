#include "ui/ingame/input/gamekeys.h"

#include "calendar/timecontroller.h"
#include "config/config.h"
#include "config/playerconfig.h"
#include "duty/gamemanager.h"
#include "engine/input/input.h"
#include "engine/ui/controls/taborder.h"
#include "flow/userinput.h"
#include "ui/state/managementcontroller.h"
#include "ui/toolkit/controls/escapetoback.h"
#include "units/command/unitselection.h"

namespace corvantis {
namespace {

bool TakesKeys() { return GameManager::instance && !engine::Modal::IsAnyShown() && UserInput::keyInputEnabled; }

void ToggleViewOnly() {
  ManagementController& management = ManagementController::Current();
  management.ChangeViewOnly(!management.ViewOnly());
}

struct DutyKey {
  int ControlsOptions::*binding;
  void (*action)();
};
constexpr DutyKey DUTY_KEYS[] = {
    {&ControlsOptions::patrol, [] { GameKeys::PatrolPressed(); }},
    {&ControlsOptions::goToBase, [] { GameKeys::GoToBasePressed(); }},
    {&ControlsOptions::bossMode, [] { GameKeys::BossModePressed(); }},
    {&ControlsOptions::showManagement, ToggleViewOnly},
    {&ControlsOptions::speed1, TimeController::SetTimeSpeed1},
    {&ControlsOptions::speed2, TimeController::SetTimeSpeed2},
    {&ControlsOptions::speed3, TimeController::SetTimeSpeed3},
    {&ControlsOptions::speed4, TimeController::SetTimeSpeed4},
    {&ControlsOptions::pause, TimeController::TogglePause},
};

void HandleDutyKeys(const engine::Input& input) {
  const ControlsOptions& controls = Config::instance().playerConfig.options.controls;
  for (const DutyKey& key : DUTY_KEYS)
    if (input.WasKeyPressed(controls.*key.binding)) return key.action();
  if (input.WasKeyPressed('m')) GameKeys::SearchGridPressed();
}

// With Ctrl a digit makes its group instead.
void HandleGroupKeys(const engine::Input& input, UnitSelection& selection) {
  if (const int digit = GameKeys::PressedDigit(); digit && !input.IsControlHeld()) selection.SelectUnitGroup(digit - 1);
}

// While a unit is selected, Tab goes to the next one instead of to the first button.
void HearTab(int key) {
  if (key != engine::keys::TAB || !TakesKeys() || GameManager::instance->unitSelection->SelectedUnits().empty()) return;
  engine::Input::Current().Focus(nullptr);
  GameManager::instance->unitSelection->SelectNextUnit();
}

// First it lets go who is selected; then it opens the menu.
void HearEscape(int key) {
  if (key != engine::keys::ESCAPE || !TakesKeys() || EscapeToBack::IsAnyShown()) return;
  UnitSelection& selection = *GameManager::instance->unitSelection;
  if (!selection.SelectedUnits().empty() && engine::Input::Current().ConsumeKey(key)) selection.DeselectAllUnits();
}

}  // namespace

void GameKeys::Describe(engine::Members<GameKeys>& m) { m.Base<Component>(); }
REGISTER_TYPE(GameKeys);

int GameKeys::DigitOf(int key) {
  const int zero = key >= engine::keys::KEYPAD_0 ? engine::keys::KEYPAD_0 : '0';
  return key > zero && key <= zero + 9 ? key - zero : 0;
}

int GameKeys::PressedDigit() {
  const engine::Input& input = engine::Input::Current();
  for (int digit = 1; digit <= 9; ++digit)
    if (input.WasKeyPressed('0' + digit) || input.WasKeyPressed(engine::keys::KEYPAD_0 + digit)) return digit;
  return 0;
}

void GameKeys::InitializeSingleton() {
  engine::Input::Current().KeyLeft.Add(this, HearTab);
  engine::Input::Current().KeyLeft.Add(this, HearEscape);
}

void GameKeys::Update() {
  if (!TakesKeys()) return;
  const engine::Input& input = engine::Input::Current();
  if (GameManager::instance->gameMode == GameMode::DUTY) HandleDutyKeys(input);
  HandleGroupKeys(input, *GameManager::instance->unitSelection);
}

}  // namespace corvantis
