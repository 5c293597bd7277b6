// What the player dispatches: a vehicle and the members who ride in it. They point back at it weakly.
#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "catalogue/objecttype.h"
#include "engine/base/event.h"
#include "engine/base/math.h"
#include "engine/base/members.h"
#include "engine/base/ref.h"
#include "staff/passenger.h"

namespace corvantis {

class CityArea;
class NavConnection;
class TeamMember;
class Unit;
class VehicleInstance;
class VehicleType;

struct DeadMember {
  static constexpr const char* typeName = "DeadMember";
  static void Describe(engine::Members<DeadMember>& members);

  std::shared_ptr<TeamMember> member;
  int onsiteScene = 0;  // where: a number, since the scene is gone before the duty ends
};

class Squad {
 public:
  static constexpr const char* typeName = "Squad";
  static void Describe(engine::Members<Squad>& members);

  Squad() = default;  // to be filled from a save
  // A reinforcement is called by its bare id.
  Squad(std::string id, bool reinforcement);
  // The one that says its id.
  void SetName();

  // Null without a vehicle, or with one that the catalogue doesn't know.
  const VehicleType* GetVehicleType() const;
  ObjectType Type() const;
  bool CanArrest() const;
  int MaxMemberCount() const;
  bool IsAbleToPatrol() const;
  bool IsFlyingUnit() const;

  // The best driver; where all drive, the worst, who sets the pace.
  std::shared_ptr<TeamMember> GetDriver() const;
  bool HasMemberWhoCanBeAlone() const;
  // For TeamMember::AssignSquad, which keeps both sides in step.
  void RemoveTeamMember(const TeamMember& member);
  void ClearInjuredDead();
  void InvokeSquadKilled();

  // Its home, in the scene; none before it was first put on the map.
  std::optional<engine::Vector3> AssignedToPlace(const CityArea& city) const;
  void AssignToPlace(engine::Vector3 position, const CityArea& city);
  void RecalculateAssignedRoad(const CityArea& city);
  // Where it was last sent, or else its home.
  std::optional<engine::Vector3> DispatcherAssignedToPlace(const CityArea& city) const;

  // Those who can arrest carry suspects, medics the injured.
  const std::vector<Passenger>& Passengers() const { return passengers_; }
  int FreeSeats() const;
  bool HasFreeSeats() const { return FreeSeats() > 0; }
  bool HasFreeInjuredSeats() const { return Type() == ObjectType::MEDICAL && HasFreeSeats(); }
  bool HasFreeSuspectSeats() const { return CanArrest() && HasFreeSeats(); }
  bool HasInjuredInVehicle() const { return Type() == ObjectType::MEDICAL && !passengers_.empty(); }
  bool HasSuspectsInVehicle() const { return CanArrest() && !passengers_.empty(); }
  // False where it has no seat for such a one.
  bool AddPassenger(Passenger passenger);
  void RemoveAllPassengers();
  // When its unit goes. A scene keeps the squads that came, so a passenger left aboard would keep both alive for ever.
  void ForgetPassengers() { passengers_.clear(); }
  // For DeliverPassengers: who gets out.
  std::vector<Passenger> DropOffTransported();

  float WaterCapacity() const;
  bool IsTankFull() const { return waterAmount_ >= WaterCapacity(); }
  void SetStartingWater();
  void AddWater(float amount);
  void SubstractWater(float amount);  // may leave less than nothing
  float WaterAmount() const { return waterAmount_; }

  void SetUsableByDispatcher(bool usable);
  bool UsableByDispatcher() const { return usableByDispatcher_; }

  std::string squadId;
  std::string Name;
  std::shared_ptr<VehicleInstance> vehicle;
  std::vector<std::shared_ptr<TeamMember>> members;         // in seat order
  std::vector<std::shared_ptr<TeamMember>> injuredMembers;  // of this duty
  std::vector<DeadMember> deadMembers;                      // likewise
  std::vector<int> groupIds;                                // counted from 0
  std::optional<engine::Vector2> assignedToPlace;  // its home in map coordinates; AssignedToPlace(): in the scene
  int64_t districtId = -1;
  bool isPatrollingOn = false;
  bool autoPatrollingSet = false;  // isPatrollingOn was taken from the player's option
  bool wasAddedToList = false;
  bool IsKilled = false;

  // Not saved.
  int number = 0;                               // its place among the cards; reinforcements have none
  engine::Ref<Unit> unit;                       // while it is on the map
  std::weak_ptr<NavConnection> AssignedToRoad;  // the closest to its home
  std::optional<engine::Vector3> dispatcherAssignedToPlace;
  bool isInBase = true;
  bool reinforcements = false;  // called in for one duty: its losses don't count
  int voiceId = 0;
  int fakeIDToSorting = 0;  // the last key when units are sorted

  engine::Event<> SquadKilled;
  engine::Event<> OnTeamMemberRemoved;
  engine::Event<> OnWaterAmountChanged;
  engine::Event<> OnTransportSeatChanged;
  // For its unit on the map.
  engine::Event<> OnOutOfWater;
  engine::Event<> OnPassengersDelivered;
  engine::Event<> OnOutOfAction;  // nobody is left who may be alone: gone until the duty ends
  engine::Event<bool> OnUsableByDispatcherSet;

 private:
  std::vector<Passenger> passengers_;
  float waterAmount_ = 0;
  bool usableByDispatcher_ = true;
};

}  // namespace corvantis
