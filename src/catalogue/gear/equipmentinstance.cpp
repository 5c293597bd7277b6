/*
 * Ties a piece in a kit to its type in the catalogue, either given at construction or looked up by
 * ofTypeId on first use.
 */
#include "catalogue/gear/equipmentinstance.h"

#include "catalogue/gamecontent.h"
#include "catalogue/gear/equipmenttype.h"
#include "engine/base/type.h"

namespace corvantis {

void EquipmentInstance::Describe(engine::Members<EquipmentInstance>& m) { m.Base<Resource>(); }

// The base is initialised before the member, so the id is read before the pointer is moved away.
// The type must not be null.
EquipmentInstance::EquipmentInstance(std::shared_ptr<EquipmentType> type)
    : Resource{type->id}, equipmentType_(std::move(type)) {}

const std::shared_ptr<EquipmentType>& EquipmentInstance::GetEquipmentType() const {
  // A type that was found is kept. A failed search is not, so it is repeated and logged at each
  // call.
  if (!equipmentType_) equipmentType_ = GameContent::instance().GetEquipmentTypeById(ofTypeId);
  return equipmentType_;
}

}  // namespace corvantis
