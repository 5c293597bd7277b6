// What the player has chosen in the menus for a new game. Its start strategy brings them along.
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>

#include "config/enums/dificulty.h"
#include "engine/base/clock.h"

namespace corvantis {

struct MenuChoices {
  Dificulty DifficultySelected = Dificulty::NORMAL;
  std::optional<int64_t> freeGameCitySugestionOsmId;  // of the city that was searched

  // Of the window that customises a free game.
  std::string Namee, LastName;
  std::optional<engine::DateTime> DayTimeCustomize;  // none: today
  bool ForceAreaExpand = true, Enable911Calls = false, AnswerCalls = true;
  std::map<std::string, bool> UserCanDeactivateValues;  // by story module: whether it is switched off
};

}  // namespace corvantis
