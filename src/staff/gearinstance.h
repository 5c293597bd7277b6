#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "catalogue/resource.h"
#include "content/stage/equipmentbonus.h"

namespace corvantis {

class EquipmentType;
class GearType;
class TeamMember;

// One gear kit of the player's.
class GearInstance : public Resource {
 public:
  static constexpr const char* typeName = "GearInstance";
  static void Describe(engine::Members<GearInstance>& members);

  GearInstance() = default;
  explicit GearInstance(const std::string& gearTypeId);
  explicit GearInstance(std::shared_ptr<GearType> type);

  std::weak_ptr<TeamMember> assignedTo;

  // Null, and logged, where neither the catalogue nor the player's own kits have it.
  const std::shared_ptr<GearType>& GetGearType() const;

  bool HasEquipmentWithId(std::string_view id) const;
  float SumBonus(EquipmentBonus bonus) const;
  // The first piece with the highest WeaponPower; null without pieces.
  const EquipmentType* GetBestWeapon() const;

 private:
  mutable std::shared_ptr<GearType> gearType_;
};

}  // namespace corvantis
