#pragma once
#include <memory>
#include <optional>

#include "units/chase/cityfollowtask.h"
#include "units/movement/movetask.h"

namespace corvantis {

constexpr float CAUGHT_RANGE = 0.03f;

// It is of the police or the army.
bool StopsRunners(const Unit& unit);

// Takes a unit to a moving scene: it catches up, wears the runner's speed down until that stands, and pulls up beside
// it. A task that runs it as a part of its own must abort it when the scene ends.
class ChaseTask final : public MoveTask {
 public:
  ChaseTask(Unit& unit, SceneMovement& runner);

  // How often runners have been pressed in this duty. There is an end to it.
  static void ResetCountAdvanced() { countAdvanced = 0; }

  void Abort() override;
  bool CheckExecutionConditions() override;
  bool PathFailed() const override { return pathFailed_; }
  // The moves that it is made of have the routes.
  std::vector<engine::Vector3> RouteAhead() const override { return {}; }

 private:
  static inline int countAdvanced = 0;

  engine::Routine Move() override;
  engine::Routine Pursue();
  engine::Routine PullUp();
  void ShowPursuit();
  void Check();
  float TimeToNextCheck() const;
  float Gap() const;
  bool IsInContact() const;
  bool MayPress() const;
  void Press();
  void StayBehind();
  void RestoreSpeed();
  void LetGo();

  Unit& unit_;  // of the executer's object
  const engine::Ref<SceneMovement> runner_;
  CityFollowTask follow_;
  std::shared_ptr<MoveTask> lastMetres_;
  std::optional<float> baseUnitMaxSpeed_;  // while it holds back
  bool hasCaughtUp_ = false, wasAdvanced_ = false, pathFailed_ = false;
};

}  // namespace corvantis
