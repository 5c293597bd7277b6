// What the player has chosen in the menus, kept until a game that starts takes it.
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>

#include "config/enums/dificulty.h"
#include "engine/base/clock.h"

namespace corvantis {

struct MenuChoices {
  static MenuChoices& instance() {
    static MenuChoices choices;
    return choices;
  }

  Dificulty DifficultySelected = Dificulty::NORMAL;
  std::optional<int64_t> freeGameCitySugestionOsmId;  // of the city that was searched
  bool FomContinue = false;                           // the game was entered by "Continue"

  // Of the window that customises a free game.
  std::string Namee, LastName;
  std::optional<engine::DateTime> DayTimeCustomize;
  std::optional<bool> ForceAreaExpand, Enable911Calls, AnswerCalls;
  std::map<std::string, bool> UserCanDeactivateValues;  // by story module: whether it is switched off
};

}  // namespace corvantis
