#include "ui/toolkit/vehicleicon.h"

#include "catalogue/vehicletype.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/graphics/box.h"
#include "engine/ui/graphics/image.h"
#include "ui/toolkit/servicelook.h"

namespace corvantis {

void VehicleIcon::Describe(engine::Members<VehicleIcon>& m) {
  m.Base<Component>()("vehicleImage", &VehicleIcon::vehicleImage_);
}
REGISTER_TYPE(VehicleIcon);

void VehicleIcon::SetVehicleType(const VehicleType& vehicle) {
  Object().Get<engine::Box>()->SetColor(ServiceTint(vehicle.type));
  vehicleImage_->SetSprite(vehicle.VehicleIcon());
}

}  // namespace corvantis
