// What the core asks of the game above it. These are the answers without a game: in menus, tests and tools.
#pragma once
#include <optional>

namespace corvantis {

class RunningGame {
 public:
  virtual ~RunningGame() = default;

  virtual float GameTimeDelta() const { return 0; }  // game seconds that pass in this frame
  virtual bool IsOnDuty() const { return false; }
  virtual bool IsInMidDuty() const { return false; }                      // between its first and its last quarter
  virtual std::optional<int> DutyNumber() const { return std::nullopt; }  // none without a level
  virtual void CheckLevel() {}                                            // whether its data is consistent
};

RunningGame& TheGame();
// Null puts the answers above back.
void SetGame(RunningGame* game);

}  // namespace corvantis
