#include "ui/management/descriptions.h"

#include "catalogue/gear/equipmenttype.h"
#include "catalogue/gear/geartype.h"
#include "catalogue/vehicletype.h"
#include "core/text/currencycharacters.h"
#include "core/text/lxmanager.h"
#include "staff/dispatcher.h"
#include "staff/skilllines.h"
#include "staff/teammember.h"

namespace corvantis {
namespace {

std::string TranslatedOr(const std::string& key, const std::string& own, bool hasOwn) {
  std::string text;
  return LXManager::TryGet(key, text) ? text : hasOwn ? own : LXManager::Get(key);
}

TooltipContent DescribeObject(const ManagementObject& object, std::string picture, std::vector<Skill> skills) {
  return {.title = CatalogueName(object),
          .text = CatalogueDescription(object),
          .status = CurrencyCharacters::GetFormattedAmount(object.price),
          .picture = std::move(picture),
          .skills = std::move(skills)};
}

}  // namespace

std::string CatalogueName(const ManagementObject& object) {
  return TranslatedOr("text.names." + object.id, object.name, !object.name.empty());
}

std::string CatalogueDescription(const ManagementObject& object) {
  return TranslatedOr("text.descriptions." + object.id, object.description, !object.name.empty());
}

std::string OccupationText(const PersonResource& person) {
  return LXManager::Get("text.descriptions." + person.OccupationName());
}

TooltipContent DescribePerson(const PersonResource& person) {
  TooltipContent content{.title = person.FullName(),
                         .status = OccupationText(person) + " · " + LXManager::Get("text.descriptions.Upkeep") +
                                   CurrencyCharacters::GetFormattedAmountWithSpace(person.GetSalary()),
                         .person = person.appearance};
  if (const auto* member = dynamic_cast<const TeamMember*>(&person)) {
    content.skills = TeamMemberSkillTooltip::GetSkills(*member);
    if (const GearType* gear = member->isHuman ? member->WornGearType() : nullptr)
      content.secondaryPicture = gear->Icon();
  } else if (const auto* dispatcher = dynamic_cast<const Dispatcher*>(&person)) {
    content.skills = dispatcher->SkillsList();
  }
  return content;
}

TooltipContent DescribeVehicle(const VehicleType& vehicle) {
  return DescribeObject(vehicle, vehicle.VehicleIcon(), GetVehicleSkills(vehicle));
}

TooltipContent DescribeGear(const GearType& gear) {
  std::vector<Skill> skills = GetGearSkills(gear);
  if (!skills.empty()) skills.emplace(skills.begin(), LXManager::Get("text.descriptions.Bonuses"));
  return DescribeObject(gear, gear.Icon(), std::move(skills));
}

TooltipContent DescribeEquipment(const EquipmentType& piece) {
  return DescribeObject(piece, piece.ShopIcon(), piece.GetBonuses());
}

}  // namespace corvantis
