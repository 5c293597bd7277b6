/*
 * Links ready-made squads to their data fields, checks them against the player's progress and
 * orders them in lists. A squad is available only when its vehicle and every member pass, and a
 * member needs both gear and occupation. Sorting by price or service uses the squad's own fields;
 * any other order is handed to the vehicle types behind the ids.
 */
#include "catalogue/predefinedsquad.h"

#include <algorithm>

#include "catalogue/gamecontent.h"
#include "catalogue/gear/geartype.h"
#include "catalogue/vehicletype.h"
#include "engine/base/type.h"
#include "level/progressdata.h"

namespace corvantis {

void PredefinedSquadMember::Describe(engine::Members<PredefinedSquadMember>& m) {
  m("gearType", &PredefinedSquadMember::gearType)("memberType", &PredefinedSquadMember::memberType);
}

bool PredefinedSquadMember::IsGearAvailable(const ProgressData& progress) const {
  return gearType.empty() || progress.HasGear(gearType);
}

bool PredefinedSquadMember::IsTeamMemberAvailable(const ProgressData& progress) const {
  return progress.CanHire(memberType);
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
  return progress.HasVehicle(vehicleType);
}

bool PredefinedSquad::AreTeamMembersAvailable(const ProgressData& progress) const {
  // A squad without members passes here, so its vehicle alone decides.
  return std::ranges::all_of(members, [&](const PredefinedSquadMember& member) {
    return member.IsGearAvailable(progress) && member.IsTeamMemberAvailable(progress);
  });
}

int PredefinedSquad::Compare(const PredefinedSquad* x, const PredefinedSquad* y, VehicleSortOrder order) {
  // A null on either side gives 1, whichever side it is on.
  if (!x || !y) return 1;
  if (order == VehicleSortOrder::PRICE) return Descending(x->price, y->price);
  if (order == VehicleSortOrder::SERVICE) return CompareByService(*x, *y);
  const GameContent& content = GameContent::instance();
  // A null from either lookup also ends as 1, inside VehicleType::Compare.
  return VehicleType::Compare(content.GetVehicleTypeById(x->vehicleType).get(),
                              content.GetVehicleTypeById(y->vehicleType).get(), order);
}

}  // namespace corvantis
