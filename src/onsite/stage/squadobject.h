#pragma once
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "core/update/gameevent.h"
#include "onsite/stage/logicobject.h"
#include "onsite/stage/parking.h"

namespace corvantis {

class OnsiteItemObject;
class Squad;
class TeamMember;
class TeamMemberObject;
class Unit;
struct VehicleModel;
enum class RadioLine;

// A squad's vehicle on a stage, from its arrival until it has driven off. A squad that returns gets the same object.
class SquadObject final : public LogicObject {
 public:
  enum class Phase { AWAY, ENTERING, PARKED, WAITING_TO_LEAVE, LEAVING };
  using LeaveAction = std::function<void()>;

  SquadObject(OnsiteScene& stage, std::shared_ptr<Squad> squad);

  const std::shared_ptr<Squad> squad;
  const VehicleModel& model;
  engine::Ref<Unit> unit;
  std::vector<std::shared_ptr<TeamMember>> listTeamMember;  // inside
  std::vector<TeamMemberObject*> spawnedTeamMembers;        // outside
  // Members who stay inside for fear of a suspect, and of which.
  std::map<const TeamMember*, OnsiteItemObject*> threatenBy;

  Phase GetPhase() const { return phase_; }
  bool Active() const override { return phase_ != Phase::AWAY; }
  // Parked, and at its last look nobody had anything to do.
  bool DoingNothing() const { return phase_ == Phase::PARKED && doingNothing; }
  bool doingNothing = false;
  // Everyone is inside, and only the injured keep it here.
  bool WantsToLeave() const { return phase_ == Phase::WAITING_TO_LEAVE && spawnedTeamMembers.empty(); }

  void Enter(Unit& arriving);
  void Leave(LeaveAction leaveAction, std::optional<engine::Vector3> destination = {});
  // Back to work. It leaves for the order that waits as soon as it may.
  void WorkOn();
  bool HasOrderWaiting() const { return interventionInterruptedFor_ != nullptr; }
  // Drops that order.
  void Stay();
  // For the hospital or the police station, unless an order waits: that comes first.
  void LeaveWithPassengers();
  // Not while it drives in or off, or is stuck.
  bool TakesLeaveOrders() const;
  // At once, wherever it stands.
  void Remove();
  // The stage ends: it takes its passengers away, or follows the order that was waiting.
  void Dismiss();
  // Where on the map it will go once it has left, for the line that shows it.
  const std::optional<engine::Vector3>& LeavePosition() const { return leavePosition_; }
  static inline GameEvent<SquadObject&> LeavePositionChanged{"LeavePositionChanged"};

  void TellOnRadio(RadioLine line) const;

  // By seat, the driver first.
  std::vector<std::shared_ptr<TeamMember>> Seats() const;
  engine::Vector3 TeamMemberCarPos(const TeamMember& member) const;
  TeamMemberObject& LetOut(std::shared_ptr<TeamMember> member);
  void SquadMemberEnterCar(TeamMemberObject& member);
  // He is no longer outside, and doesn't get in either.
  void Withdraw(TeamMemberObject& member);

 private:
  void Created() override;
  int SeatOf(const TeamMember& member) const;
  void DriveTo(engine::Vector3 goal, std::function<void()> then);
  void Park();
  void WaitToLeave();
  void DriveOff();
  void StartTransport();
  void SetLeavePosition(std::optional<engine::Vector3> position);
  TeamMemberObject& ObjectOf(const std::shared_ptr<TeamMember>& member);

  Phase phase_ = Phase::AWAY;
  Parking::Place place_;
  LeaveAction interventionInterruptedFor_;  // the order that it follows once it has driven off
  std::optional<engine::Vector3> leavePosition_;
};

}  // namespace corvantis
