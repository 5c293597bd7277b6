// The catalogue: every kind of thing that can be bought or named, for the whole run.
//   GameContent::instance().GetVehicleTypeById("ve_polcar")
#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "core/update/singleton.h"

namespace engine {
class XmlFile;
}

namespace corvantis {

class EquipmentType;
class GearType;
class PredefinedSquad;
class VehicleType;
struct MailType;
enum class EquipmentSlotType;

class GameContent : public Singleton<GameContent> {
 public:
  template <class T>
  using List = std::vector<std::shared_ptr<T>>;

  // Fills the lists that are still empty; the language must be set. A faulty entry is logged and left out; a file that
  // is missing or no XML throws.
  void LoadAllTypes();
  // The vehicles of one more document. One with a known id takes the place of the earlier one.
  void AddVehicles(engine::XmlFile& file);

  // Null for an unknown id. For equipment, gear and squads that is logged.
  std::shared_ptr<VehicleType> GetVehicleTypeById(std::string_view id) const;
  std::shared_ptr<EquipmentType> GetEquipmentTypeById(std::string_view id) const;
  std::shared_ptr<GearType> GetGearTypeById(std::string_view id) const;  // also of the current game's own kits
  std::shared_ptr<PredefinedSquad> GetPredefinedSquadById(std::string_view id) const;
  std::shared_ptr<MailType> GetMailOfType(std::string_view id) const;

  const List<VehicleType>& GetAllVehicles() const { return vehicles_; }
  const List<VehicleType>& GetAllVehiclesCanBeUnlockToBuy() const { return vehiclesToUnlock_; }
  const List<EquipmentType>& GetAllEquipment() const { return equipment_; }
  List<EquipmentType> GetEquipmentsBySlot(EquipmentSlotType slot) const;
  const List<GearType>& GetAllGears() const { return gears_; }
  const List<PredefinedSquad>& GetReinforcements() const { return reinforcements_; }
  const List<PredefinedSquad>& GetPredefinedSquads() const { return predefinedSquads_; }

  // The ends of the scales on which kits are shown.
  float GetMaxDamageGear() const;
  float GetMaxAccuracyGear() const;
  float GetMaxFireRateGear() const;
  float GetMinFireRateGear() const;

  // Kits that the player made: a new one, or those of a saved game whose ids aren't known yet.
  void AddGear(std::shared_ptr<GearType> gear);
  void AddGearsDistinct(const List<GearType>& gears);

 private:
  void AddVehicle(const std::shared_ptr<VehicleType>& vehicle);
  void LoadVehicles();
  void LoadEquipment();
  void LoadGears();

  List<VehicleType> vehicles_, vehiclesToUnlock_;
  List<EquipmentType> equipment_;
  List<GearType> gears_;
  List<MailType> mailTypes_;
  List<PredefinedSquad> reinforcements_, predefinedSquads_;
};

}  // namespace corvantis
