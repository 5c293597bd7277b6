#pragma once
#include <memory>
#include <string>

#include "core/update/gameevent.h"
#include "core/update/updatable.h"
#include "units/movement/iroadmover.h"
#include "units/movement/pathmovetask.h"

namespace corvantis {

class District;
class Scene;
class VehicleType;

// Drives a scene over the roads like a vehicle, until it is stopped for good or gets out of the city and times out.
class SceneMovement final : public Updatable, public IRoadMover {
 public:
  // Sets the scene going, as its data says.
  static void Start(Scene& scene);
  // Makes it ready to move, for whoever gives it a task. What it did before is forgotten.
  static SceneMovement& Mount(Scene& scene);
  static inline GameEvent<SceneMovement&> Mounted{"Mounted"};  // a scene's first time
  static engine::Vector3 FarthestWayOut(engine::Vector3 from);
  // Null for a scene that never moved.
  static SceneMovement* Of(const Scene& scene);
  static bool IsOnMove(const Scene& scene);

  Scene& GetScene() const { return *scene_; }
  TaskExecuter& GetTaskExecuter() const override { return *executer_; }
  float EffectiveSpeed() override;

  bool OnMove() const { return onMove_; }
  void RunAway(engine::Vector3 destination, bool avoidsPolice);
  void StopMoving();
  // The driver may give up, by the scene's `canStop`.
  void CheckIfStop();
  // By world units a game second. Below 0 it stands, and the next pursuer who looks has caught it.
  void ChangeMaxSpeed(float value);
  void Escaped();

  // Its time to react rests while any unit has caught up with it.
  void AddPursuer();
  void RemovePursuer();

  bool flies = false;
  bool avoidPolice = false;
  bool isPoliceOnIncident = false;  // they have been on its bumper: it no longer dodges them
  PathMoveTask::Route track;        // every point that it has turned towards

 private:
  void Init(Scene& scene);
  void Halt();
  void ShowChange();
  void UpdateLocation();
  void FollowRoad();
  void PassOver();
  void TellPlace(const std::shared_ptr<District>& district, const std::string& address);
  void CustomUpdate() override;
  UpdateCategory GetUpdateCategory() const override { return UpdateCategory::MAP_UNITS; }

  Scene* scene_ = nullptr;  // both of its own object
  TaskExecuter* executer_ = nullptr;
  std::shared_ptr<const VehicleType> vehicle_;
  const NavConnection* locatedOn_ = nullptr;  // gave its district and address
  bool onMove_ = false, flees_ = false;
  int pursuers_ = 0;
};

}  // namespace corvantis
