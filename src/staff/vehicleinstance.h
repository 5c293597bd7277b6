#pragma once
#include <memory>
#include <string>

#include "catalogue/objecttype.h"
#include "catalogue/resource.h"
#include "catalogue/sortorders.h"

namespace corvantis {

class Squad;
class VehicleType;

// One vehicle of the player's, or a shop's offer of a type.
class VehicleInstance : public Resource, public std::enable_shared_from_this<VehicleInstance> {
 public:
  static constexpr const char* typeName = "VehicleInstance";
  static void Describe(engine::Members<VehicleInstance>& members);

  VehicleInstance() = default;
  // An id that the catalogue lacks is logged and gives an ambulance.
  explicit VehicleInstance(const std::string& vehicleTypeId);

  std::weak_ptr<Squad> assignedSquad;  // none in the reserve or a shop
  int boughtOnDutyNumber = 0;

  // Null where the catalogue lacks it, as after a mod was taken away.
  const std::shared_ptr<VehicleType>& GetVehicleType() const;
  ObjectType Type() const;
  int GetMaintenance() const;  // a duty

  // Leaves its squad; null is the reserve. The new squad's former vehicle is the caller's to unassign first.
  void AssignSquad(const std::shared_ptr<Squad>& squad);
  // Once for each police squad: it patrols if the player's options say so.
  static void TryActivatingAutoPatrolling(Squad& squad);

  static int Compare(const VehicleInstance* x, const VehicleInstance* y, VehicleSortOrder order);

 private:
  mutable std::shared_ptr<VehicleType> vehicleType_;
};

}  // namespace corvantis
