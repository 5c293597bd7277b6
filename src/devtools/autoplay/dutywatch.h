#pragma once
#include <map>
#include <string>

#include "engine/base/math.h"
#include "units/orders/waywatch.h"

namespace corvantis {

class GameManager;
class Unit;

// Looks over a running duty for what must never happen.
class DutyWatch {
 public:
  // A duty that nobody attends to may last until the game ends it.
  explicit DutyWatch(const GameManager& game, bool isAttended = true) : game_(game), isAttended_(isAttended) {}

  // Throws std::runtime_error, with what is on the map, for a unit that is stuck and a duty that doesn't end.
  void Check();

 private:
  struct Seen {
    engine::Vector3 position;
    float since = 0;    // duty time
    WayWatch way = {};  // while it waits at a fire
  };
  static bool WaitsAtAFire(const Unit& unit, Seen& seen);
  [[noreturn]] void Fail(const std::string& what) const;

  const GameManager& game_;
  const bool isAttended_;
  std::map<std::string, Seen> units_;  // by their squads' ids
};

}  // namespace corvantis
