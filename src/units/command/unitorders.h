#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "engine/base/math.h"
#include "engine/base/ref.h"

namespace corvantis {

class GameManager;
class ITask;
class Scene;
class Unit;

// Gives units the orders of the player, of dispatchers and of scripts. A squad on a stage leaves that first, or answers
// that it can't.
class UnitOrders : public engine::Subscriber {
 public:
  using Units = std::vector<engine::Ref<Unit>>;
  // Called when the unit takes the order; null where there is nothing to do any more.
  using TaskGenerator = std::function<std::shared_ptr<ITask>(Unit&)>;

  // Scenes that appear learn from it how they take units, and set out if they flee.
  explicit UnitOrders(GameManager& game);

  // The player's, for the selected units.
  void SelectedUnitsMove(engine::Vector3 point);  // or to the scenes that they find near it
  void SelectedUnitsQueuedMove(engine::Vector3 point);
  void SelectedUnitsSirenMove();
  void SelectedUnitsPatrol();
  // As the scene takes them; `queued` behind what they are doing.
  void SendSelectedUnits(Scene& scene, bool queued);
  // The player's for others.
  void GoToScene(Units units, Scene& scene);
  void EnqueueScene(const Units& units, Scene& scene);

  void MoveUnit(Unit& unit, engine::Vector3 point, bool takeFromDispatcher);
  // The scene's report says who gave the order, unless that name is empty.
  void MoveUnitsToScene(Units units, Scene& scene, const std::string& dispatcher, bool takeFromDispatcher);
  // A squad leaves its stage in the direction of `leavePosition`.
  void EnqueueTask(const Units& units, const TaskGenerator& generator, bool takeFromDispatcher,
                   bool abortAllTasks = true, std::optional<engine::Vector3> leavePosition = {});

 private:
  Units Selected() const;

  GameManager& game_;
};

}  // namespace corvantis
