#pragma once
#include <string>

#include "core/graphics/symbol.h"

namespace corvantis {

class ITask;
class Unit;

// What a unit is doing, for the player.
struct UnitStatusLook {
  static UnitStatusLook Of(const Unit& unit);

  std::string icon;
  std::string textKey;
};

// What a unit does by its task alone, whatever its status.
struct UnitStatusIcon {
  static const Symbol chaseIcon, fightIcon, offIcon, onSiteIcon, onWayIcon, patrolIcon, toBaseIcon, waitingIcon;

  // By the task's exact class. Waiting for any other, and without a task.
  static const Symbol& GetIcon(const ITask* task);
};

}  // namespace corvantis
