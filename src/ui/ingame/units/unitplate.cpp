#include "ui/ingame/units/unitplate.h"

#include "catalogue/vehicletype.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/graphics/icon.h"
#include "engine/ui/graphics/shape.h"
#include "onsite/stage/stagecatalogue.h"
#include "staff/squad.h"
#include "ui/toolkit/servicelook.h"

namespace corvantis {

std::string UnitNumber(const Squad& squad) {
  if (squad.reinforcements) return "+" + squad.squadId.substr(squad.squadId.find_last_not_of("0123456789") + 1);
  return squad.squadId.size() < 2 ? "0" + squad.squadId : squad.squadId;
}

void UnitPlate::Describe(engine::Members<UnitPlate>& m) {
  m.Base<Component>()("vehicleSymbol", &UnitPlate::vehicleSymbol_);
}
REGISTER_TYPE(UnitPlate);

void UnitPlate::Show(const Squad& squad) { Show(*squad.GetVehicleType()); }

void UnitPlate::Show(const VehicleType& vehicle) {
  ShowService(*Object().Get<engine::Shape>(), vehicle.type);
  vehicleSymbol_->SetName(StageCatalogue::Get().ModelOf(&vehicle).symbol);
}

}  // namespace corvantis
