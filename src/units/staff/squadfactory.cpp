#include "units/staff/squadfactory.h"

#include "core/text/lxmanager.h"
#include "model/catalogue/vehicleinstance.h"
#include "units/gear/gearinstance.h"
#include "units/staff/occupations.h"
#include "units/staff/predefinedsquad.h"
#include "units/staff/squad.h"

namespace corvantis {

std::shared_ptr<Squad> SquadFactory::CreateReinforcement(const PredefinedSquad& offer,
                                                         std::vector<std::shared_ptr<TeamMember>> crew) {
  auto squad = std::make_shared<Squad>(
      LXManager::GetFormat("text.descriptions.ReinforcementDefaultName", ++reinforcementCount_), true);
  std::make_shared<VehicleInstance>(offer.vehicleType)->AssignSquad(squad);
  if (crew.empty())
    for (const PredefinedSquadMember& seat : offer.members)
      crew.push_back(RandomizeTeamMember(seat.memberType, seat.gearType));
  for (const auto& member : crew) member->AssignSquad(squad);
  return squad;
}

std::shared_ptr<TeamMember> SquadFactory::RandomizeTeamMember(MemberType type, const std::string& gearTypeId) {
  auto member = NewTeamMember(type);
  if (!gearTypeId.empty()) member->AssignGear(std::make_shared<GearInstance>(gearTypeId));
  return member;
}

}  // namespace corvantis
