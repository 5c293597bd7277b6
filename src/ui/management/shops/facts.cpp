#include "ui/management/shops/facts.h"

#include "catalogue/assets/unitlook.h"
#include "catalogue/vehicletype.h"
#include "core/text/currencycharacters.h"
#include "core/text/localformat.h"
#include "core/text/lxmanager.h"
#include "engine/ui/graphics/icon.h"
#include "staff/dispatcher.h"
#include "staff/skilllines.h"
#include "staff/teammember.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {
namespace {

const char* SkillIcon(ObjectType service) {
  return service == ObjectType::MEDICAL ? "needle" : service == ObjectType::FIRE ? "wrench" : "target";
}

}  // namespace

void ShowFacts(engine::SceneObject& card, const std::vector<CardFact>& facts) {
  Repeat(Part(card, "factTemplate"), facts, [](engine::SceneObject& shown, const CardFact& fact) {
    Part<engine::Icon>(shown, "icon").SetName(fact.icon);
    SetText(shown, "value", fact.text);
  });
}

std::vector<CardFact> VehicleFacts(const VehicleType& vehicle, std::optional<int> upkeep) {
  std::vector<CardFact> facts{{"speedometer", LocalFormat("{0}", vehicle.maxSpeed)},
                              {"seat-recline-normal", std::to_string(vehicle.teammembersSeats)}};
  if (vehicle.transportSeats > 0)
    facts.push_back({GetTransportIcon(vehicle.type).icon, std::to_string(vehicle.transportSeats)});
  else if (vehicle.waterCapacity > 0)
    facts.push_back({"water", LocalFormat("{0}", vehicle.waterCapacity)});
  if (upkeep) facts.push_back({"cash", CurrencyCharacters::GetFormattedAmount(*upkeep)});
  return facts;
}

std::vector<CardFact> PersonFacts(const PersonResource& person, bool isForHire) {
  std::vector<CardFact> facts;
  if (const auto* dispatcher = dynamic_cast<const Dispatcher*>(&person)) {
    facts.push_back({"radio-handheld", LocalFormat("{0:F1}", dispatcher->ActionsPerMinute)});
    if (!isForHire) facts.push_back({"vector-polygon", std::to_string(dispatcher->Districts().size())});
  } else if (const auto* member = dynamic_cast<const TeamMember*>(&person); member && member->HasSkills()) {
    facts.push_back({"steering", PercentText(member->drivingSkill * 100)});
    facts.push_back({SkillIcon(member->type), PercentText(TeamMemberSkillTooltip::PrimarySkill(*member).value)});
  }
  facts.push_back({"cash", CurrencyCharacters::GetFormattedAmount(person.GetSalary())});
  return facts;
}

}  // namespace corvantis
