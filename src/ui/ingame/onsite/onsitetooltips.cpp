#include "ui/ingame/onsite/onsitetooltips.h"

#include "catalogue/assets/assettablelibrary.h"
#include "catalogue/assets/workicons.h"
#include "catalogue/gear/geartype.h"
#include "catalogue/vehicletype.h"
#include "config/config.h"
#include "config/simulationconfig.h"
#include "core/text/lxmanager.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/elements/incidentwork.h"
#include "onsite/items/onsiteitemobject.h"
#include "onsite/stage/squadobject.h"
#include "staff/skilllines.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "ui/ingame/onsite/onsitelook.h"

namespace corvantis {
namespace {

Skill ProgressLine(const OnsiteWork& work) {
  if (work.type != WorkType::FIRE)
    return ShareLine(LXManager::Get("text.descriptions.ProgressSucceed"), work.Progress());
  return {LXManager::Get("text.descriptions.ProgressFireSize"), work.left,
          Config::instance().devConfig.fireParameters->maxFireTooltipLabel, false,
          LXManager::Get("text.onsite.FireSize")};
}

// Empty unless the work names one of its own.
std::string PictureOf(const IncidentWork& work, WorkType type) {
  const Symbol symbol = GetWorkTooltipSprite(type, work.icon, AssetTableLibrary::instance->stringToSprite);
  return symbol == GetWorkIcon(type) ? "" : symbol.icon;
}

void DescribePerson(const OnsiteItemObject& item, TooltipContent& content) {
  const IncidentPerson& person = *item.person;
  content.person = person.personDetails;
  content.text = item.GetObjectName();
  content.secondaryPicture = WeaponPicture(item);
  if (item.OnsiteType() != OnsiteItemType::DEAD && !item.Done())
    content.skills.push_back(ShareLine(LXManager::Get("text.onsite.Health"), std::max(0.f, person.hp) / 100));
}

}  // namespace

TooltipContent DisplayInfo(const OnsiteItemObject& item) {
  const ItemLook look = ItemLook::Of(item);
  TooltipContent content;
  content.title = look.name;
  content.status = look.state;
  content.blockedBy = BlockerText(item);
  if (item.person) DescribePerson(item, content);
  if (item.work && item.onsiteWork) content.picture = PictureOf(*item.work, item.onsiteWork->type);
  if (item.onsiteWork) content.skills.push_back(ProgressLine(*item.onsiteWork));
  return content;
}

TooltipContent DisplayInfo(const TeamMember& member, const TeamMemberObject* outside) {
  TooltipContent content;
  content.title = member.FullName();
  content.status = outside ? ActivityLook::Of(*outside).text : "text.onsite.InVehicle";
  content.person = member.appearance;
  if (member.isHuman && member.WornGearType()) content.secondaryPicture = member.WornGearType()->Icon();
  content.skills = TeamMemberSkillTooltip::GetSkills(member);
  return content;
}

TooltipContent DisplayInfo(const SquadObject& vehicle) {
  const Squad& squad = *vehicle.squad;
  TooltipContent content;
  content.title = squad.Name;
  content.blockedBy = ThreatText(vehicle);
  content.teamMembers = squad.members;
  if (const VehicleType* type = squad.GetVehicleType()) {
    content.picture = type->VehicleIcon();
    content.skills = GetVehicleSkills(*type);
  }
  for (const Passenger& passenger : squad.Passengers())
    content.transported.push_back(dynamic_cast<IncidentPerson&>(*passenger.person).personDetails);
  return content;
}

}  // namespace corvantis
