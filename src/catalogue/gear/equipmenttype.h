#pragma once
#include <string>
#include <vector>

#include "catalogue/managementobject.h"
#include "catalogue/skill.h"
#include "content/people/hattype.h"
#include "content/stage/equipmentbonus.h"
#include "core/collections/nicedictionary.h"

namespace engine {
struct Color;
}

namespace corvantis {

enum class EquipmentSlotType { HEAD, CHEST, WEAPON_RANGE, WEAPON_MALE, TOOL };
ENUMERATORS(EquipmentSlotType, HEAD, CHEST, WEAPON_RANGE, WEAPON_MALE, TOOL)

// One piece of a gear kit: a helmet, a vest, a gun, a tool.
class EquipmentType : public ManagementObject {
 public:
  static constexpr const char* typeName = "EquipmentType";
  static void Describe(engine::Members<EquipmentType>& members);

  static constexpr const char* ICONS_FOLDER = "Graphics/Icons/Equipment/";

  EquipmentSlotType equipmentSlotType = EquipmentSlotType::HEAD;
  HatType hatType = HatType::NONE;
  int damage = 0;      // of one hit
  float fireRate = 0;  // the time between two hits; 0: no weapon
  float range = 0;     // above 0: a ranged weapon
  float accuracy = 0;
  int priority = 0;        // the highest in a kit lends it its picture
  bool isDangers = false;  // a lethal weapon
  std::string hexColor;    // of its bullets
  int unlockOnDuty = -1;   // -1: never by duty
  NiceDictionary<EquipmentBonus, float> bonuses;

  static constexpr float MELEE_RANGE = 1.5f;
  bool IsGun() const { return isDangers && range > MELEE_RANGE; }
  // Not a number for what is no weapon.
  float WeaponPower() const { return range * (static_cast<float>(damage) / fireRate); }
  engine::Color BulletColor() const;
  // The lines of its tooltip.
  std::vector<Skill> GetBonuses() const;
  // The name of its picture.
  std::string Icon() const { return ICONS_FOLDER + iconName; }
  // The larger one, which kits show too.
  std::string ShopIconName() const { return iconName + "_shop"; }
  std::string ShopIcon() const { return ICONS_FOLDER + ShopIconName(); }
};

}  // namespace corvantis
