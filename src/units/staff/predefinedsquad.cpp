#include "units/staff/predefinedsquad.h"

#include <algorithm>

#include "engine/base/type.h"
#include "model/catalogue/gamecontent.h"
#include "model/catalogue/vehicleinstance.h"
#include "model/catalogue/vehicletype.h"
#include "model/saves/progressdata.h"
#include "units/gear/geartype.h"

namespace corvantis {

void PredefinedSquadMember::Describe(engine::Members<PredefinedSquadMember>& m) {
  m("gearType", &PredefinedSquadMember::gearType)("memberType", &PredefinedSquadMember::memberType);
}

bool PredefinedSquadMember::IsGearAvailable(const ProgressData& progress) const {
  const auto isIt = [&](const auto& gear) { return gear->id == gearType; };
  return gearType.empty() || std::ranges::any_of(progress.unlockedGears, isIt);
}

bool PredefinedSquadMember::IsTeamMemberAvailable(const ProgressData& progress) const {
  switch (memberType) {
    case MemberType::POLICE_SERGEANT:
    case MemberType::FIRE_SERGEANT:
    case MemberType::DOCTOR:
      return progress.advancedMembersUnlock;
    case MemberType::DOG:
      return progress.dogUnlock;
    case MemberType::ROBOT:
      return progress.defuseRobotUnlock;
    default:
      return true;
  }
}

void PredefinedSquad::Describe(engine::Members<PredefinedSquad>& m) {
  using S = PredefinedSquad;
  m("id", &S::id)("type", &S::type)("vehicleType", &S::vehicleType)("Price", &S::price);
  m("members", &S::members).Xml("member").XmlFlat();
}

bool PredefinedSquad::IsAvailable(const ProgressData& progress) const {
  return IsVehicleAvailable(progress) && AreTeamMembersAvailable(progress);
}

bool PredefinedSquad::IsVehicleAvailable(const ProgressData& progress) const {
  return std::ranges::any_of(progress.unlockedVehicles,
                             [&](const auto& vehicle) { return vehicle->ofTypeId == vehicleType; });
}

bool PredefinedSquad::AreTeamMembersAvailable(const ProgressData& progress) const {
  return std::ranges::all_of(members, [&](const PredefinedSquadMember& member) {
    return member.IsGearAvailable(progress) && member.IsTeamMemberAvailable(progress);
  });
}

int PredefinedSquad::Compare(const PredefinedSquad* x, const PredefinedSquad* y, VehicleSortOrder order) {
  if (!x || !y) return 1;
  if (order == VehicleSortOrder::PRICE) return Descending(x->price, y->price);
  if (order == VehicleSortOrder::SERVICE) return CompareByService(*x, *y);
  const GameContent& content = GameContent::instance();
  return VehicleType::Compare(content.GetVehicleTypeById(x->vehicleType).get(),
                              content.GetVehicleTypeById(y->vehicleType).get(), order);
}

}  // namespace corvantis
