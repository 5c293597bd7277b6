/*
 * Describes the data of a piece of equipment and works out what is shown of it: the colour of its
 * bullets and the lines of its tooltip. The tooltip sets damage and fire rate against the extremes
 * of all kits, so it needs a filled GameContent and may change when kits are added.
 */
#include "catalogue/gear/equipmenttype.h"

#include <algorithm>

#include "catalogue/gamecontent.h"
#include "core/text/lxmanager.h"
#include "engine/base/ignorecase.h"
#include "engine/base/log.h"
#include "engine/base/type.h"
#include "engine/text/markup.h"

namespace corvantis {
namespace {

// "Armor light"
std::string NameOfBonus(EquipmentBonus bonus) {
  // Only the first letter stays a capital: DYING becomes "Dying". GetBonuses uses the result as
  // the end of a text key, so renaming an enumerator also changes the key that is looked up.
  std::string name = engine::NameOf(bonus);
  std::ranges::transform(name.begin() + 1, name.end(), name.begin() + 1, engine::LowerCase);
  std::ranges::replace(name, '_', ' ');
  return name;
}

}  // namespace

void EquipmentType::Describe(engine::Members<EquipmentType>& m) {
  using E = EquipmentType;
  m.Base<ManagementObject>();
  // The members marked XmlRequired have no optional form in the catalogue; hat, accuracy, colour
  // and duty carry no such mark and have defaults in the class.
  m("EquipmentSlotType", &E::equipmentSlotType).Xml("equipmentSlotType").XmlRequired();
  m("Damage", &E::damage).Xml("damage").XmlRequired();
  m("FireRate", &E::fireRate).Xml("fireRate").XmlRequired();
  m("Range", &E::range).Xml("range").XmlRequired();
  m("Priority", &E::priority).Xml("priority").XmlRequired();
  m("IsDangers", &E::isDangers).Xml("isDangers").XmlRequired();
  m("HatType", &E::hatType).Xml("hatType")("Accuracy", &E::accuracy).Xml("accuracy");
  m("HexColor", &E::hexColor).Xml("hexColor")("UnlockOnDuty", &E::unlockOnDuty).Xml("unlockOnDuty");
}

engine::Color EquipmentType::BulletColor() const {
  // No colour at all is normal and gives white silently. One that can't be read also gives white,
  // but with a warning at each call.
  if (hexColor.empty()) return engine::WHITE;
  const std::optional<engine::Color> color = engine::ReadColor(hexColor);
  if (!color) engine::LogWarning("Coudn't parse bullet color for " + id + ".");
  return color.value_or(engine::WHITE);
}

std::vector<Skill> EquipmentType::GetBonuses() const {
  std::vector<Skill> lines;
  const auto add = [&](const std::string& key, float value) {
    // Figures of 0 get no line.
    if (value != 0) lines.emplace_back(LXManager::Get(key), value, 1);
  };
  const GameContent& content = GameContent::instance();
  // A share of the strongest kit: damage 20 against a maximum of 80 gives 0.25. A piece that is in
  // no kit may exceed 1. Testing for 0 first avoids 0 / 0 where no kit does damage.
  if (damage != 0) add("text.descriptions.Damage", damage / content.GetMaxDamageGear());
  add("text.descriptions.Accuracy", accuracy);
  // Turned round, because a shorter time between hits is better: with a fastest time of 0.5, a
  // piece with 2 gets 0.25 and one with 0.5 gets 1. The test keeps pieces that are no weapon from
  // dividing by 0.
  if (fireRate != 0) add("text.descriptions.Fire Rate", content.GetMinFireRateGear() / fireRate);
  for (const auto& [bonus, value] : bonuses)
    if (bonus != EquipmentBonus::NONE) add("text.descriptions." + NameOfBonus(bonus), value);
  return lines;
}

}  // namespace corvantis
