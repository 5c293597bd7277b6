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
struct Station;

// On what terms a unit takes an order.
struct OrderTerms {
  bool takeFromDispatcher = false;  // its dispatcher waits until it has nothing left to do
  bool abortAllTasks = true;        // else the order comes after them
  // Where on the map a squad will go that must leave its stage first. It is only shown as a line.
  std::optional<engine::Vector3> leavePosition = {};
};

// Gives units the orders of the player, of dispatchers and of scripts. A squad on a stage leaves that first, or answers
// that it can't.
class UnitOrders : public engine::Subscriber {
 public:
  using Units = std::vector<engine::Ref<Unit>>;
  // Makes the task when the unit is free for it, maybe only after it has left a stage. Null: there is nothing to do any
  // more.
  using TaskGenerator = std::function<std::shared_ptr<ITask>(Unit&)>;

  // Gives each scene that appears its ISceneInteraction, and sets those in motion that move.
  explicit UnitOrders(GameManager& game);

  // The player's, for the selected units.
  void SelectedUnitsMove(engine::Vector3 point);  // or to a scene close by that they can serve
  void SelectedUnitsQueuedMove(engine::Vector3 point);
  void SelectedUnitsSirenMove();
  void SelectedUnitsPatrol();
  // The scene's ISceneInteraction decides what they do there. `queued`: after what they are doing now. Returns whether
  // any of them follows.
  bool SendSelectedUnits(Scene& scene, bool queued);
  void SendSelectedUnits(const Station& station, bool queued);
  // For ISceneInteractions, which have chosen whom of the player's selection they take. They return the same.
  bool GoToScene(Units units, Scene& scene);
  bool EnqueueScene(const Units& units, Scene& scene);

  void MoveUnit(Unit& unit, engine::Vector3 point, bool takeFromDispatcher);
  // `dispatcher`: who gave the order, for the scene's report; may be empty.
  bool MoveUnitsToScene(Units units, Scene& scene, const std::string& dispatcher, bool takeFromDispatcher);
  bool EnqueueTask(const Units& units, const TaskGenerator& generator, const OrderTerms& terms = {});

 private:
  Units Selected() const;

  GameManager& game_;
};

}  // namespace corvantis
