/*
 * Links a vehicle model to its data fields, looks up its bonus for an onsite item and orders
 * models in lists. The fields of the base class are described first, then those of the vehicle.
 */
#include "catalogue/vehicletype.h"

#include <cmath>

#include "content/stage/onsitekind.h"
#include "engine/base/type.h"

namespace corvantis {

void VehicleType::Describe(engine::Members<VehicleType>& m) {
  using V = VehicleType;
  m.Base<ManagementObject>();
  // Each field has two names, one of them for XML. Those up to ChaseProficiency are required
  // there; the ones after it are not marked so.
  m("Visibility", &V::visibility).Xml("visibility").XmlRequired();
  m("Armour", &V::armour).Xml("armour").XmlRequired();
  m("MaxSpeed", &V::maxSpeed).Xml("maxSpeed").XmlRequired();
  m("Acceleration", &V::acceleration).Xml("acceleration").XmlRequired();
  m("OffroadSpeedModif", &V::offroadSpeedModif).Xml("offroadSpeedModif").XmlRequired();
  m("TrafficSpeedModif", &V::trafficSpeedModif).Xml("trafficSpeedModif").XmlRequired();
  m("TeammembersSeats", &V::teammembersSeats).Xml("teammembersSeats").XmlRequired();
  m("TransportSeats", &V::transportSeats).Xml("transportSeats").XmlRequired();
  m("Upkeep", &V::upkeep).Xml("upkeep").XmlRequired();
  m("AllDrive", &V::allDrive).Xml("allDrive").XmlRequired();
  m("ChaseProficiency", &V::chaseProficiency).Xml("chaseProficiency").XmlRequired();
  m("Terrain", &V::terrain).Xml("terrain")("UnlockOnDuty", &V::unlockOnDuty).Xml("unlockOnDuty");
  m("WaterCapacity", &V::waterCapacity).Xml("waterCapacity")("SpawnChance", &V::spawnChance).Xml("spawnChance");
  m("OnsiteModel", &V::onsiteModel).Xml("onsiteModel");
}

float VehicleType::GetVehicleBonusEfficiency(OnsiteItemType item) const {
  const std::optional<VehicleBonus> bonus = OnsiteKind::Of(item).vehicleBonus;
  // An item without a bonus and a vehicle without that bonus both end at end(), and so give 0.
  const auto found = bonus ? bonuses.find(*bonus) : bonuses.end();
  return found == bonuses.end() ? 0 : found->second;
}

int VehicleType::Compare(const VehicleType* x, const VehicleType* y, VehicleSortOrder order) {
  if (!x || !y) return 1;
  if (order == VehicleSortOrder::PRICE) return Descending(x->price, y->price);
  // Differences below 1 km/h count as equal: 180.9 and 180.2 tie, while 182 comes before 180. Ties
  // don't carry over: 180 ties with 180.6 and that with 181.2, but 181.2 comes before 180.
  if (order == VehicleSortOrder::SPEED) return Descending(std::trunc(x->maxSpeed - y->maxSpeed), 0.0f);
  return CompareByService(*x, *y);
}

}  // namespace corvantis
