// A game with its screens in its first management, with every feature unlocked and money to spend.
#pragma once
#include "level/economy/account.h"
#include "level/economy/shops.h"
#include "level/progressdata.h"
#include "support/dutygame.h"
#include "ui/state/managementcontroller.h"

class ManagedGame : public DutyGame {
 public:
  explicit ManagedGame(corvantis::Screens screens = corvantis::Screens::ALL, engine::Vector2Int size = {1920, 1080})
      : DutyGame("oswego", screens, 1, size) {
    using enum corvantis::ProgressUnlocks;
    for (const auto feature : {TeamMemberSwap, GearSwap, VehicleSwap, NewSquad, PredefinedSquad, Dispatchers})
      Level().progressData->Unlock(feature);
    corvantis::LevelDataHelper::PopulateShops();
    corvantis::LevelDataHelper::AddMoney(500'000);
    Settle();
  }

  static corvantis::ManagementController& Controller() { return corvantis::ManagementController::Current(); }
  // By the number on its card.
  static std::shared_ptr<corvantis::Squad> SquadNumber(size_t number) {
    return Level().squads.at(Level().squads.size() - number);
  }

  // Until panels have slid in and lists have caught up.
  void Settle() { Wait(0.5); }
  void ClickAndSettle(const std::string& name) {
    Click(name);
    Settle();
  }
  // Takes hold of an element and pulls it a little way, in pixels to the right and up.
  void Grab(const std::string& name, engine::Vector2 pull = {-30, 0}) {
    PointAt(name);
    application.input.PressButton(engine::PointerButton::LEFT, true);
    Frames(1);
    MoveTo(application.input.MousePosition() + pull);
    Settle();
  }
  void MoveTo(engine::Vector2 place) {
    application.input.MoveMouse(place);
    Frames(2);
  }
  void DropAt(engine::Vector2 place) {
    MoveTo(place);
    application.input.PressButton(engine::PointerButton::LEFT, false);
    Settle();
  }
  void Drag(const std::string& name, const std::string& onto) {
    Grab(name);
    DropAt(PlaceOf(onto).Center());
  }
};
