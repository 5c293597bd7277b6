#pragma once
#include <memory>

#include "units/orders/firetask.h"
#include "units/orders/waywatch.h"
#include "units/tasks/itaskwithdestination.h"

namespace corvantis {

class Incident;
class Scene;

// Fights a scene of the city fire until it is out, from one place after the other, and fetches water when it must. It
// goes on with the scene that the fire has split into or merged with.
//
// Where it has interrupted another order it only clears the way for that one.
class ExtinguishAnyGridFireTask final : public FireTask, public ITaskWithDestination {
 public:
  ExtinguishAnyGridFireTask(Unit& unit, CityFire& fire, Scene& scene);
  // Null where nothing burns.
  static std::shared_ptr<ExtinguishAnyGridFireTask> AtNearestScene(Unit& unit, CityFire& fire, engine::Vector3 place);

  // It goes to the flames nearest to there first, and passes others on its way.
  void BeginAt(engine::Vector3 place) { orderedTo_ = itsFlames_ = place; }

  engine::Routine Execute() override;
  bool CheckExecutionConditions() override;
  void TaskEnded() override { Abort(); }
  void Abort() override;
  std::optional<engine::Vector3> GetDestination() const override;
  // No road that it can reach lies beside the fire.
  bool WaitsForAWayIn() const { return waitsForAWayIn_; }

 private:
  bool ClearsTheWay() const;
  bool FollowScene();
  Scene* FindScene() const;
  float PriceOfFlames(engine::Vector2Int cell) const;
  float PriceOfFlamesAround(engine::Vector2Int cell) const;
  float PriceAt(engine::Vector3 place) const;
  bool IsSceneBurning() const;
  bool IsStopped() const;
  bool HasOtherFlamesQueued() const;
  engine::Routine ChoosePlace(std::optional<engine::Vector3>& place);
  engine::Routine Approach();
  engine::Routine WaitForAWayIn();

  engine::Ref<Scene> scene_;
  engine::Ref<Incident> incident_;
  engine::Vector3 itsFlames_;                 // where it has fought last, or begins
  std::optional<engine::Vector3> orderedTo_;  // until it has been there
  WayWatch watch_;                            // for the order that it has interrupted
  bool waitsForAWayIn_ = false;
};

}  // namespace corvantis
