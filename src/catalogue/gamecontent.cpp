/*
 * Fills the catalogue's lists from the shipped documents and the mods, then answers searches in
 * them by id. LoadAllTypes sets the order: equipment comes before gear, because the reader of gear
 * is handed this object to find the pieces. Every vehicle passes through AddVehicle, which also
 * keeps up the second list, that of vehicles to unlock. The lists must hold no null pointers,
 * since each search reads the id of the entries it passes.
 */
#include "catalogue/gamecontent.h"

#include <algorithm>

#include "catalogue/cataloguefile.h"
#include "catalogue/gear/equipmenttype.h"
#include "catalogue/gear/geartype.h"
#include "catalogue/maillistdata.h"
#include "catalogue/mailtype.h"
#include "catalogue/predefinedsquad.h"
#include "catalogue/vehiclesxmls.h"
#include "catalogue/vehicletype.h"
#include "engine/base/ignorecase.h"
#include "engine/data/xml.h"
#include "level/leveldatahelper.h"
#include "level/progressdata.h"

namespace corvantis {
namespace {

// For kits with a piece that is no weapon: they don't count as the fastest.
constexpr float NO_FIRE_RATE = 1000;

// Ids are compared exactly, case included. The first match wins, so a later entry with the same id
// stays hidden from the searches.
auto PlaceOf(auto& list, std::string_view id) {
  return std::ranges::find_if(list, [&](const auto& entry) { return entry->id == id; });
}

template <class T>
std::shared_ptr<T> Find(const GameContent::List<T>& list, std::string_view id) {
  const auto found = PlaceOf(list, id);
  return found == list.end() ? nullptr : *found;
}

float Largest(const GameContent::List<GearType>& gears, float (GearType::*figure)() const) {
  // Starting at 0 gives 0 for an empty list. Callers that divide by the result have to reckon with
  // that.
  float largest = 0;
  for (const auto& gear : gears) largest = std::max(largest, std::invoke(figure, gear));
  return largest;
}

GameContent::List<PredefinedSquad> LoadSquads(const std::string& name) {
  engine::XmlFile file = OpenCatalogueFile(name);
  return ReadSquads(file);
}

}  // namespace

void GameContent::LoadAllTypes() {
  // Each list is loaded only while it is empty, so a second call leaves filled lists alone. For
  // the same reason, anything added before the first call, such as by AddVehicles or AddGear,
  // keeps the shipped entries of that list from being loaded.
  if (vehicles_.empty()) LoadVehicles();
  if (equipment_.empty()) LoadEquipment();
  if (gears_.empty()) LoadGears();
  if (mailTypes_.empty()) mailTypes_ = MailListData::LoadAll().mails;
  if (reinforcements_.empty()) reinforcements_ = LoadSquads("reinforcementsSquads");
  if (predefinedSquads_.empty()) predefinedSquads_ = LoadSquads("predefinedSquads");
  const auto count = [](const auto& list) { return std::to_string(list.size()); };
  engine::Log("Loaded\n\tVehicles:" + count(vehicles_) + "\n\tEquipment:" + count(equipment_) +
              "\n\tGear:" + count(gears_) + "\n\tMail:" + count(mailTypes_));
}

void GameContent::LoadVehicles() {
  for (const char* name : {"vehicleTypes", "facilitiesVehicles"}) {
    engine::XmlFile file = OpenCatalogueFile(name);
    AddVehicles(file);
  }
  // Comes after the shipped files, so that a mod's vehicle takes the place of a shipped one with
  // the same id and not the other way round.
  VehiclesXMLs::LoadTypes(*this);
}

void GameContent::LoadEquipment() {
  for (const char* name : {"equipmentTypes", "facilitiesEquipment"}) {
    engine::XmlFile file = OpenCatalogueFile(name);
    // Equipment is appended without a look at its ids, unlike vehicles. If both files define one
    // id, the piece from equipmentTypes is the one found.
    std::ranges::move(ReadEquipment(file), std::back_inserter(equipment_));
  }
}

void GameContent::LoadGears() {
  for (const char* name : {"gearTypes", "facilitiesGears"}) {
    engine::XmlFile file = OpenCatalogueFile(name);
    std::ranges::move(ReadGears(file, *this), std::back_inserter(gears_));
  }
}

void GameContent::AddVehicles(engine::XmlFile& file) {
  for (const auto& vehicle : ReadVehicles(file)) {
    // This has to be asked before AddVehicle, after which the id would always be known.
    if (GetVehicleTypeById(vehicle->id))
      engine::Log(file.Where(file.Root()) + ": its " + vehicle->id + " replaces that of an earlier file");
    AddVehicle(vehicle);
  }
}

void GameContent::AddVehicle(const std::shared_ptr<VehicleType>& vehicle) {
  // Replacing in place keeps the vehicle's position in the list. Whoever already holds the earlier
  // object goes on using that one.
  if (const auto earlier = PlaceOf(vehicles_, vehicle->id); earlier != vehicles_.end())
    *earlier = vehicle;
  else
    vehicles_.push_back(vehicle);

  // When a vehicle is unlocked stays as its first definition says.
  const bool forSale = vehicle->type != ObjectType::ARMY && vehicle->type != ObjectType::CIVILIAN;
  // The entry to unlock is left as it is when a later definition is still for sale, so the two
  // lists may then hold different objects for one id. If a POLICE vehicle is redefined as ARMY, it
  // is erased here; if an ARMY one becomes POLICE, it is appended.
  const auto offered = PlaceOf(vehiclesToUnlock_, vehicle->id);
  if (offered == vehiclesToUnlock_.end()) {
    if (forSale) vehiclesToUnlock_.push_back(vehicle);
  } else if (!forSale) {
    vehiclesToUnlock_.erase(offered);
  }
}

std::shared_ptr<VehicleType> GameContent::GetVehicleTypeById(std::string_view id) const { return Find(vehicles_, id); }

std::shared_ptr<EquipmentType> GameContent::GetEquipmentTypeById(std::string_view id) const {
  auto piece = Find(equipment_, id);
  if (!piece) engine::LogError("No equipment with id = '" + std::string(id) + "'");
  return piece;
}

std::shared_ptr<GearType> GameContent::GetGearTypeById(std::string_view id) const {
  // The catalogue is searched first, with exact case. The kits of the current game come second and
  // match in any case, so "KIT_A" finds an unlocked "kit_a" there but not in gears_.
  if (auto gear = Find(gears_, id)) return gear;
  for (const auto& gear : LevelDataHelper::GetProgressData().unlockedGears)
    if (gear && engine::EqualIgnoringCase(gear->id, id)) return gear;
  engine::LogError("No gear with id = " + std::string(id));
  return nullptr;
}

std::shared_ptr<PredefinedSquad> GameContent::GetPredefinedSquadById(std::string_view id) const {
  auto squad = Find(predefinedSquads_, id);
  if (!squad) engine::LogError("No predefined squad with id = " + std::string(id));
  return squad;
}

std::shared_ptr<MailType> GameContent::GetMailOfType(std::string_view id) const { return Find(mailTypes_, id); }

GameContent::List<EquipmentType> GameContent::GetEquipmentsBySlot(EquipmentSlotType slot) const {
  // Copies the pointers, not the pieces: the caller may change the returned list freely, but the
  // pieces in it are those of the catalogue.
  List<EquipmentType> pieces = equipment_;
  std::erase_if(pieces, [&](const auto& piece) { return piece->equipmentSlotType != slot; });
  return pieces;
}

float GameContent::GetMaxDamageGear() const { return Largest(gears_, &GearType::GetDamage); }
float GameContent::GetMaxAccuracyGear() const { return Largest(gears_, &GearType::GetAccuracy); }
float GameContent::GetMaxFireRateGear() const { return Largest(gears_, &GearType::GetMaxFireRate); }

float GameContent::GetMinFireRateGear() const {
  // The rate is a time between hits, so the smallest is the fastest. Kits with rates 0.5, 2 and 0
  // give 0.5, as the 0 is skipped; if no kit has a rate, the result is 1000.
  float smallest = NO_FIRE_RATE;
  for (const auto& gear : gears_)
    if (const float rate = gear->GetMinFireRate(); rate != 0) smallest = std::min(smallest, rate);
  return smallest;
}

// Takes the kit without checking for null or for a known id; AddGearsDistinct does both first.
void GameContent::AddGear(std::shared_ptr<GearType> gear) { gears_.push_back(std::move(gear)); }

void GameContent::AddGearsDistinct(const List<GearType>& gears) {
  // Each kit is added before the next is looked up, so an id repeated within the given list is
  // also taken once. Find is used because GetGearTypeById would log each new id and also match the
  // current game's kits.
  for (const auto& gear : gears)
    if (gear && !Find(gears_, gear->id)) AddGear(gear);
}

}  // namespace corvantis
