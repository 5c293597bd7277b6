#pragma once
#include <memory>

#include "catalogue/resource.h"

namespace corvantis {

class EquipmentType;

// A piece in a gear kit.
class EquipmentInstance : public Resource {
 public:
  static constexpr const char* typeName = "EquipmentInstance";
  static void Describe(engine::Members<EquipmentInstance>& members);

  EquipmentInstance() = default;
  explicit EquipmentInstance(std::shared_ptr<EquipmentType> type);

  // Null, and logged, where the catalogue lacks it.
  const std::shared_ptr<EquipmentType>& GetEquipmentType() const;

 private:
  mutable std::shared_ptr<EquipmentType> equipmentType_;
};

}  // namespace corvantis
