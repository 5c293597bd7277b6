/*
 * Answers questions about a kit from its gear type, which GetGearType finds by ofTypeId and
 * caches. The other queries call it first and fall back to false, 0 or null without a type.
 */
#include "staff/gearinstance.h"

#include <algorithm>

#include "catalogue/gamecontent.h"
#include "catalogue/gear/equipmenttype.h"
#include "catalogue/gear/geartype.h"
#include "core/collections/queries.h"
#include "engine/base/type.h"
#include "staff/teammember.h"

namespace corvantis {

void GearInstance::Describe(engine::Members<GearInstance>& m) {
  m.Base<Resource>()("assignedTo", &GearInstance::assignedTo);
}

GearInstance::GearInstance(const std::string& gearTypeId) : Resource{gearTypeId} { GetGearType(); }

// The base is initialised before gearType_, so the id is read before the move empties the pointer.
// The type must not be null.
GearInstance::GearInstance(std::shared_ptr<GearType> type) : Resource{type->id}, gearType_(std::move(type)) {}

const std::shared_ptr<GearType>& GearInstance::GetGearType() const {
  // A failed lookup isn't remembered, so the next call repeats it. Once found, the type stays even
  // if ofTypeId changes.
  if (!gearType_) gearType_ = GameContent::instance().GetGearTypeById(ofTypeId);
  return gearType_;
}

bool GearInstance::HasEquipmentWithId(std::string_view id) const {
  return GetGearType() && std::ranges::count(gearType_->equipmentList, id, &EquipmentInstance::ofTypeId) > 0;
}

float GearInstance::SumBonus(EquipmentBonus bonus) const { return GetGearType() ? gearType_->SumBonus(bonus) : 0; }

const EquipmentType* GearInstance::GetBestWeapon() const {
  return GetGearType() ? AnyMaxBy(gearType_->Pieces(), &EquipmentType::WeaponPower).value_or(nullptr) : nullptr;
}

}  // namespace corvantis
