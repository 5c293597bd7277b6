#include "ui/ingame/units/unitplate.h"

#include "catalogue/vehicletype.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/graphics/icon.h"
#include "engine/ui/graphics/shape.h"
#include "staff/squad.h"
#include "ui/toolkit/servicelook.h"

namespace corvantis {
namespace {

// By what it is and does, so that the vehicles of mods get one too.
const char* VehicleSymbol(const VehicleType& vehicle) {
  constexpr int SEATS_OF_A_CAR = 4;
  if (vehicle.id.ends_with("plane")) return "airplane";
  if (vehicle.Flies()) return "Graphics/Icons/Symbols/helicopter";
  if (vehicle.id.ends_with("horse")) return "paw";
  if (vehicle.allDrive) return "motorbike";
  if (vehicle.type == ObjectType::MEDICAL) return vehicle.transportSeats > 0 ? "ambulance" : "car";
  const bool isWaterCannon = vehicle.waterCapacity > 0 || vehicle.id.ends_with("cannon");  // ours puts out no fires
  if (vehicle.type != ObjectType::POLICE || isWaterCannon) return "truck";
  return vehicle.teammembersSeats + vehicle.transportSeats > SEATS_OF_A_CAR ? "bus" : "car";
}

}  // namespace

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
  vehicleSymbol_->SetName(VehicleSymbol(vehicle));
}

}  // namespace corvantis
