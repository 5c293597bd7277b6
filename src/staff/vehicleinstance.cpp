/*
 * Ties a vehicle to its catalogue type and to its squad. The type is looked up by id when first
 * asked for, and upkeep, sorting and kind are read from it. AssignSquad keeps the vehicle's weak
 * link and the squad's owning one in step, then settles the squad's patrolling.
 */
#include "staff/vehicleinstance.h"

#include "catalogue/gamecontent.h"
#include "catalogue/vehicletype.h"
#include "config/config.h"
#include "config/playerconfig.h"
#include "engine/base/log.h"
#include "engine/base/type.h"
#include "staff/squad.h"

namespace corvantis {

void VehicleInstance::Describe(engine::Members<VehicleInstance>& m) {
  m.Base<Resource>()("assignedSquad", &VehicleInstance::assignedSquad);
  m("boughtOnDutyNumber", &VehicleInstance::boughtOnDutyNumber);
}

VehicleInstance::VehicleInstance(const std::string& vehicleTypeId) : Resource{vehicleTypeId} {
  if (GetVehicleType()) return;
  // The id itself is replaced, so later lookups find the default too.
  ofTypeId = "ve_medvan";
  engine::LogWarning("VehicleType " + vehicleTypeId + " does not exist, using default " + ofTypeId);
}

const std::shared_ptr<VehicleType>& VehicleInstance::GetVehicleType() const {
  // Only a found type is remembered; a null one is looked up again at the next call.
  if (!vehicleType_) vehicleType_ = GameContent::instance().GetVehicleTypeById(ofTypeId);
  return vehicleType_;
}

ObjectType VehicleInstance::Type() const { return GetVehicleType() ? vehicleType_->type : ObjectType::NONE; }

int VehicleInstance::GetMaintenance() const { return GetVehicleType() ? vehicleType_->price / 100 : 0; }

void VehicleInstance::AssignSquad(const std::shared_ptr<Squad>& squad) {
  const auto self = shared_from_this();  // the former squad may be its only owner
  if (const auto former = assignedSquad.lock()) former->vehicle = nullptr;
  assignedSquad = squad;
  if (!squad) return;
  squad->vehicle = self;
  TryActivatingAutoPatrolling(*squad);
}

void VehicleInstance::TryActivatingAutoPatrolling(Squad& squad) {
  const bool isPolice = squad.Type() == ObjectType::POLICE;
  // A police squad already set keeps its present choice when its vehicle changes.
  if (isPolice && squad.autoPatrollingSet) return;
  // Any other squad loses the mark, so if it turns police later the option is applied afresh.
  squad.autoPatrollingSet = isPolice;
  squad.isPatrollingOn = isPolice && Config::instance().playerConfig.options.gameplay.autoPatrolling;
}

int VehicleInstance::Compare(const VehicleInstance* x, const VehicleInstance* y, VehicleSortOrder order) {
  return x && y ? VehicleType::Compare(x->GetVehicleType().get(), y->GetVehicleType().get(), order) : 1;
}

}  // namespace corvantis
