#pragma once
#include <memory>
#include <vector>

#include "units/orders/firetask.h"
#include "units/tasks/itaskwithdestination.h"

namespace corvantis {

class Incident;
class Scene;

// Fights a scene of the city fire until it is out: drives beside its nearest burning cell, sprays, fetches water when
// it must, and goes on with the scene that the fire has split into or merged with.
class ExtinguishAnyGridFireTask : public FireTask, public ITaskWithDestination {
 public:
  ExtinguishAnyGridFireTask(Unit& unit, CityFire& fire, Scene& scene);
  // Null where nothing burns.
  static std::shared_ptr<ExtinguishAnyGridFireTask> AtNearestScene(Unit& unit, CityFire& fire, engine::Vector3 place);

  engine::Routine Execute() override;
  void Abort() override;
  std::optional<engine::Vector3> GetDestination() const override;
  // No road that it can reach lies beside the fire.
  bool WaitsForAWayIn() const { return waitsForAWayIn_; }

 private:
  bool FollowScene();
  Scene* SceneOfItsFlames() const;
  Scene* FindSuccessor() const;
  std::vector<engine::Vector2Int> Posts(double leastFire, bool withOthers) const;
  bool IsLeftToOthers(engine::Vector2Int flames) const;
  // The largest of the scene's fires beside the unit.
  double SceneFireBeside() const;
  bool IsAtItsPlace() const;
  engine::Routine FindPost(double leastFire, bool withOthers, std::optional<Goal>& post);
  engine::Routine ChoosePost(std::optional<Goal>& post);
  engine::Routine DriveUp();
  engine::Routine WaitForAWayIn();
  engine::Routine Approach();

  engine::Ref<Scene> scene_;
  engine::Ref<Incident> incident_;
  engine::Vector3 lastSeen_;
  std::optional<engine::Vector2Int> post_;       // where it fights, or drives to
  std::optional<engine::Vector3> lastPlace_;     // where it has stood at the scene
  std::vector<engine::Vector2Int> unreachable_;  // posts
  bool waitsForAWayIn_ = false;
};

}  // namespace corvantis
