/*
 * Builds squads with vehicle and crew, either from a predefined offer or at random for a vehicle
 * id. Both ways create the squad first, then join the vehicle and after it the members by calling
 * AssignSquad on each. Only CreateReinforcement uses the counter, for the squad's name; the other
 * methods need no factory object.
 */
#include "staff/squadfactory.h"

#include "catalogue/predefinedsquad.h"
#include "core/text/lxmanager.h"
#include "staff/gearinstance.h"
#include "staff/occupations.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "staff/vehicleinstance.h"

namespace corvantis {

MemberType SquadFactory::CrewOf(ObjectType service) {
  switch (service) {
    case ObjectType::MEDICAL:
      return MemberType::MEDIC;
    case ObjectType::FIRE:
      return MemberType::FIREMAN;
    case ObjectType::ARMY:
      return MemberType::ARMY;
    default:
      return MemberType::POLICEMAN;
  }
}

std::shared_ptr<Squad> SquadFactory::CreateReinforcement(const PredefinedSquad& offer,
                                                         std::vector<std::shared_ptr<TeamMember>> crew) {
  // Counted up before use, so the first one after ResetCounter is number 1.
  auto squad = std::make_shared<Squad>(
      LXManager::GetFormat("text.descriptions.ReinforcementDefaultName", ++reinforcementCount_), true);
  std::make_shared<VehicleInstance>(offer.vehicleType)->AssignSquad(squad);
  // A crew that was passed in is taken as it is, even if it is smaller than the offer's list.
  if (crew.empty())
    for (const PredefinedSquadMember& seat : offer.members)
      crew.push_back(RandomizeTeamMember(seat.memberType, seat.gearType));
  for (const auto& member : crew) member->AssignSquad(squad);
  return squad;
}

std::shared_ptr<Squad> SquadFactory::RandomizeSquad(const std::string& vehicleId, std::string squadId,
                                                    bool reinforcements) {
  const auto vehicle = std::make_shared<VehicleInstance>(vehicleId);
  auto squad = std::make_shared<Squad>(std::move(squadId), reinforcements);
  vehicle->AssignSquad(squad);
  // Seats and service both come from the vehicle, so it must be assigned before this loop. If its
  // type is unknown, there are 0 seats and the squad stays empty.
  for (int seat = 0; seat < squad->MaxMemberCount(); ++seat) NewTeamMember(CrewOf(squad->Type()))->AssignSquad(squad);
  return squad;
}

std::shared_ptr<TeamMember> SquadFactory::RandomizeTeamMember(MemberType type, const std::string& gearTypeId) {
  auto member = NewTeamMember(type);
  if (!gearTypeId.empty()) member->AssignGear(std::make_shared<GearInstance>(gearTypeId));
  return member;
}

}  // namespace corvantis
