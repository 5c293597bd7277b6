#pragma once
#include <string>

namespace corvantis {

class Unit;

// What a unit is doing, for the player: more exact than its status. It changes only when that does.
struct UnitStatusLook {
  static UnitStatusLook Of(const Unit& unit);

  std::string icon;
  std::string textKey;
};

}  // namespace corvantis
