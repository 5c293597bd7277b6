#pragma once
#include <functional>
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

  // It goes to the flames nearest to there first, and passes others on its way.
  void BeginAt(engine::Vector3 place) { orderedTo_ = place; }

  engine::Routine Execute() override;
  void Abort() override;
  std::optional<engine::Vector3> GetDestination() const override;
  // No road that it can reach lies beside the fire.
  bool WaitsForAWayIn() const { return waitsForAWayIn_; }

 private:
  engine::Wait GoWhereItWasSent();
  bool FollowScene();
  Scene* SceneOfItsFlames() const;
  Scene* FindSuccessor() const;
  using Choice = std::function<bool(engine::Vector2Int)>;  // of burning cells
  Choice Within(float cells, engine::Vector3 place) const;
  std::vector<engine::Vector2Int> Posts(const Choice& flames) const;
  bool CanBePost(engine::Vector2Int cell) const;
  bool IsLeftToOthers(engine::Vector2Int flames) const;
  bool IsOfScene(engine::Vector2Int flames) const;
  bool IsSceneBurning() const;
  // The largest of the scene's fires beside the unit.
  double SceneFireBeside() const;
  bool IsInStrongFlames() const;
  bool IsAtItsPlace() const;
  engine::Routine FindPost(Choice flames, std::optional<Goal>& post);
  engine::Routine FindPostNear(engine::Vector3 place, std::optional<Goal>& post);
  engine::Routine ChoosePost(std::optional<Goal>& post);
  engine::Routine ChoosePostAtScene(std::optional<Goal>& post);
  engine::Routine DriveUp();
  engine::Routine WaitForAWayIn();
  engine::Routine Approach();

  engine::Ref<Scene> scene_;
  engine::Ref<Incident> incident_;
  engine::Vector3 lastSeen_;
  std::optional<engine::Vector2Int> post_;       // where it fights, or drives to
  std::optional<engine::Vector3> lastPlace_;     // where it has stood at the scene
  std::optional<engine::Vector3> orderedTo_;     // until it has been there
  std::optional<engine::Vector3> itsPart_;       // where it was sent to and has been
  std::vector<engine::Vector2Int> unreachable_;  // posts
  bool waitsForAWayIn_ = false;
};

}  // namespace corvantis
