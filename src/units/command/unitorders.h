#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "engine/base/ref.h"

namespace corvantis {

class GameManager;
class ITask;
class Scene;
class Unit;

// Gives units the orders of the player, of dispatchers and of scripts. A squad on a stage leaves that first, or answers
// that it can't. One that turns out to lead nowhere leaves the unit what it had to do.
class UnitOrders {
 public:
  using Units = std::vector<engine::Ref<Unit>>;
  // Called when the unit takes the order; null where there is nothing to do any more.
  using TaskGenerator = std::function<std::shared_ptr<ITask>(Unit&)>;
  struct Destination {
    engine::Vector3 place;  // a squad leaves its stage in this direction
    bool needsRoad = true;  // that ends close by
    engine::Ref<Scene> scene = {};
  };

  explicit UnitOrders(GameManager& game) : game_(game) {}

  // The player's, for the selected units.
  Scene* SceneNear(engine::Vector3 point) const;  // which any of them could serve
  void SelectedUnitsMove(engine::Vector3 point);  // or to the scene near it
  void SelectedUnitsQueuedMove(engine::Vector3 point);
  void SelectedUnitsSirenMove();
  void SelectedUnitsPatrol();
  // The player's for others. They return who follows, or is on the way already; the others have said that they can't.
  Units GoToScene(Units units, Scene& scene);
  Units EnqueueScene(const Units& units, Scene& scene);
  void Move(const Units& units, engine::Vector3 point, bool queued);

  // Whether it is still unknown if a way leads to where the unit was sent last.
  static bool IsInDoubt(const Unit& unit);
  void MoveUnit(Unit& unit, engine::Vector3 point, bool takeFromDispatcher);
  // The scene's report says who gave the order, unless that name is empty.
  Units MoveUnitsToScene(Units units, Scene& scene, const std::string& dispatcher, bool takeFromDispatcher);
  // Returns who follows.
  Units EnqueueTask(const Units& units, const TaskGenerator& generator, bool takeFromDispatcher,
                    bool abortAllTasks = true, std::optional<Destination> destination = {});

 private:
  Units Selected() const;

  GameManager& game_;
};

}  // namespace corvantis
