#pragma once
#include <string>
#include <vector>

#include "catalogue/gear/equipmentinstance.h"
#include "catalogue/managementobject.h"
#include "catalogue/sortorders.h"
#include "content/people/hattype.h"
#include "content/stage/equipmentbonus.h"

namespace corvantis {

enum class OnsiteItemType;

// A kit of equipment that one member wears: from the catalogue, or put together by the player.
class GearType : public ManagementObject {
 public:
  static constexpr const char* typeName = "GearType";
  static void Describe(engine::Members<GearType>& members);

  GearType() = default;
  // It costs what its pieces cost.
  explicit GearType(std::vector<EquipmentInstance> pieces);

  HatType hatType = HatType::NONE;  // NONE: members wear their own
  std::vector<EquipmentInstance> equipmentList;
  bool hiddenInShop = false;
  bool isCustomGear = false;
  int unlockOnDuty = -1;  // -1: never by duty

  // The types of its pieces, without those that the catalogue lacks.
  std::vector<const EquipmentType*> Pieces() const;

  // The figures are 0 for a kit without pieces.
  bool ContainsGun() const;
  float GetDamage() const;
  float GetAccuracy() const;  // of its lethal weapons
  float GetMaxFireRate() const;
  float GetMinFireRate() const;
  float SumBonus(EquipmentBonus bonus) const;
  float GetEquipmentBonusEfficiency(OnsiteItemType item) const;

  // The name of its picture; empty where it has none.
  std::string Icon() const;

  static int Compare(const GearType* x, const GearType* y, GearSortOrder order);
};

}  // namespace corvantis
