#pragma once
#include <string>
#include <vector>

#include "catalogue/membertype.h"
#include "catalogue/objecttype.h"
#include "catalogue/sortorders.h"
#include "engine/base/members.h"

namespace corvantis {

class ProgressData;

struct PredefinedSquadMember {
  static constexpr const char* typeName = "PredefinedSquadMember";
  static void Describe(engine::Members<PredefinedSquadMember>& members);

  std::string gearType;  // empty: the occupation's own
  MemberType memberType = MemberType::POLICEMAN;

  bool IsGearAvailable(const ProgressData& progress) const;
  bool IsTeamMemberAvailable(const ProgressData& progress) const;
};

// A vehicle with its crew: ready-made in the shop, or called in as a reinforcement.
class PredefinedSquad {
 public:
  static constexpr const char* typeName = "PredefinedSquad";
  static void Describe(engine::Members<PredefinedSquad>& members);

  std::string id;
  ObjectType type = ObjectType::NONE;
  std::string vehicleType;
  std::vector<PredefinedSquadMember> members;  // in the order of the seats
  int price = 0;

  // Whether the player has unlocked all that it is made of.
  bool IsAvailable(const ProgressData& progress) const;
  bool IsVehicleAvailable(const ProgressData& progress) const;
  bool AreTeamMembersAvailable(const ProgressData& progress) const;

  static int Compare(const PredefinedSquad* x, const PredefinedSquad* y, VehicleSortOrder order);
};

}  // namespace corvantis
