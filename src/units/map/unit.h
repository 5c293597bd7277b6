#pragma once
#include <functional>
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "catalogue/assets/unitstatustype.h"
#include "content/incidents/scenetype.h"
#include "core/update/updatable.h"
#include "engine/base/math.h"
#include "units/map/unitstate.h"
#include "units/movement/iroadmover.h"

namespace corvantis {

class Dispatcher;
class District;
class ITask;
class MoveTask;
class OnsiteScene;
class Scene;
class SceneMovement;
class Squad;
class TeamMember;
class TransportToPOITask;
struct Path;
enum class ObjectType;
enum class RadioLine;

// The kind of scene that a squad of this type serves; unknown for the army.
SceneType GetMatchingSceneType(ObjectType type);

// A squad on the map. What it does runs as tasks, as far as its state lets them. To give it an order, call UnitOrders.
class Unit : public Updatable, public IRoadMover {
 public:
  static constexpr const char* typeName = "Unit";
  static void Describe(engine::Members<Unit>& members);

  // Its object has a TaskExecuter and a Seeker.
  void Init(std::shared_ptr<Squad> forSquad);
  // Before it leaves the map.
  void Deinit();

  std::shared_ptr<Squad> squad;
  engine::Ref<OnsiteScene> atOnsite;  // kept by the stage
  engine::Ref<Scene> solvingScene;    // from its arrival there until its order ends

  ObjectType SquadType() const;
  TaskExecuter& GetTaskExecuter() const final { return *executer_; }
  ITask* CurrentTask() const;
  bool IsBusy() const;      // with more than what gives way to any order
  bool IsInactive() const;  // nobody aboard can work
  bool CanExtinguish() const;
  virtual bool IsAirUnit() const { return false; }

  // Where it is.
  engine::Vector3 Position() const;
  // It stands there at once.
  virtual void PlaceAt(engine::Vector3 position);
  // Squared; from where it was last sent, or else from its home.
  float DistanceFromDispatcherAssignedPosition() const;
  std::shared_ptr<District> GetDistrict() const { return district_.lock(); }
  void MoveToDistrict(const std::shared_ptr<District>& district);
  void CheckIfAreaChanged();
  // This becomes its squad's home.
  void OnPlaced(engine::Vector3 target) final;
  // The nearest scene that it could serve, close to this place.
  Scene* FindSceneForUnit(engine::Vector3 position) const;

  // How it moves.
  bool CanMove() const;
  bool IsOffRoad() const;
  float EffectiveSpeed() final;
  virtual std::shared_ptr<MoveTask> GetMoveTask(engine::Vector3 target, bool exact) = 0;
  // As near to there as it would stop. Where the city fire bars the way, it waits.
  std::shared_ptr<ITask> OrderTo(engine::Vector3 target);
  // The route that it would take. The search may still go on: see Path::isDone.
  virtual std::shared_ptr<const Path> GetMovePath(engine::Vector3 target) const = 0;
  // Likewise to the nearest place on its roads that suits: a node or, with a spacing, also one between two. With a
  // price, a place counts as that much farther away.
  std::shared_ptr<const Path> GetPathToNearest(std::function<bool(engine::Vector3)> suits, float spacing = 0,
                                               std::function<float(engine::Vector3)> price = {}) const;
  // Where the unit would stop if it were sent there.
  virtual engine::Vector3 StopNear(engine::Vector3 target) const { return target; }
  // Known at once, without a search. A way that the city fire closes for now counts.
  virtual bool CanReach(engine::Vector3) const { return true; }
  bool sirenOn = false;  // it gets through traffic faster

  // What it does next. Called by UnitOrders, by its own tasks, and by what befalls it on its way. None of these gets
  // the squad off its stage or answers on the radio.
  bool TakesOrders() const;
  void TryEnqueueTask(std::shared_ptr<ITask> task);
  void TryEnqueueTaskAsFirst(std::shared_ptr<ITask> task);  // never refuses, and ends the current task
  // Its orders wait until this is done, and then begin anew.
  void DoFirst(std::shared_ptr<ITask> task);
  void AbortAllTasks();
  void AbortCurrentTask();
  void MoveToPosition(engine::Vector3 position, bool takeFromDispatcher);
  void EnqueueMoveTask(engine::Vector3 target) { TryEnqueueTask(OrderTo(target)); }
  // Follows a moving scene without an order to solve it. Aircraft don't.
  virtual void EnequeueChaseTask(SceneMovement&) {}
  // Even one that is stuck takes this order: it may be stuck right there.
  void EnqueueSolveIncidentTask(Scene& scene, bool abortAllTasks, bool moveToIncident);
  void EnqueuePatrolTask();
  // Whether it patrols from now on when it has nothing else to do.
  void SetPatrolling(bool on);
  // Becomes a station until the duty ends.
  bool CanDeploy() const;
  void DeployPoi();

  // How it takes people away. Called by its stage, when they are aboard and when the stage has closed: then a unit
  // without passengers may fetch water instead. The task tells when they are delivered.
  void TryTransportToPOI(std::shared_ptr<TransportToPOITask> task);
  void TryBackToStation();
  void TransportedToPOI();

  // What it is shown to be doing.
  UnitStatusType Status() const { return status_; }
  void SetStatus(UnitStatusType status);
  void MemberFighting(const TeamMember& member);
  void MemberStopsFighting(const TeamMember& member);
  engine::Event<UnitStatusType> OnStatusChanged;

  UnitState State() const { return state_; }
  void SetState(UnitState state);
  bool IsInNormalState() const { return state_ == UnitState::NORMAL; }
  bool IsDead() const { return state_ == UnitState::DEAD; }
  bool IsImmobilized() const { return state_ == UnitState::IMMOBILIZED; }
  bool IsImmobilizedByWeather() const;
  void MakeImmobile(Hindrance reason);
  void MakeMobile(Hindrance reason);

  // The hired dispatcher of its district, while that one may give it orders.
  std::shared_ptr<Dispatcher> GetDispatcher() const;
  bool ControlledByDispatcher() const { return GetDispatcher() != nullptr; }
  // Its dispatcher gives it no orders until it has nothing left to do.
  void TakeFromDispatcher() { takenFromDispatcher_ = true; }
  void ReturnToDispatcher() { takenFromDispatcher_ = false; }

  void TellOnRadio(RadioLine line);
  void TellOnRadioSpotted(const Scene& scene);

  // Kept by UnitSelection.
  bool isSelected = false;
  engine::Event<bool> SelectionChanged;
  engine::Event<> GroupsChanged;
  // To follow its name: " [1][3]".
  std::string GroupsLabel() const;

 protected:
  // Null where it keeps the one it has.
  virtual std::shared_ptr<District> FindDistrict() const = 0;
  void CustomUpdate() override;

 private:
  UpdateCategory GetUpdateCategory() const final { return UpdateCategory::MAP_UNITS; }
  void Destroyed() final;
  void OnTargetOutOfReach(engine::Vector3 target) final;
  std::shared_ptr<TransportToPOITask> TransportOfPassengers();

  bool HearsItsTasks() const;
  void OnTaskFinish();
  void OnTaskAbort();
  void OnTaskIdle();
  void FindScene();
  void OnDutyStarted();
  void ShowStatus(UnitStatusType status);
  void ReportStatus();
  void OnOutOfAction();
  void OnDutyEnded();
  void RemoveLostSquad();

  TaskExecuter* executer_ = nullptr;
  std::weak_ptr<District> district_;
  bool takenFromDispatcher_ = false;
  UnitState state_ = UnitState::NORMAL;
  std::vector<Hindrance> hindrances_;
  UnitStatusType status_ = UnitStatusType::IDLE;
  UnitStatusType hiddenStatus_ = UnitStatusType::IDLE;    // shows when it can move again
  UnitStatusType reportedStatus_ = UnitStatusType::IDLE;  // on the radio
  std::vector<const TeamMember*> fightingMembers_;
  std::optional<engine::Vector3> soughtStationFrom_;            // where it last began to look for one to patrol from
  double timeSpotted_ = std::numeric_limits<double>::lowest();  // real seconds
};

}  // namespace corvantis
