// The documents of the catalogue. The children of the root are the entries, whatever the elements are called. A faulty
// entry is left out; it and all that nobody reads are logged with their lines.
#pragma once
#include <memory>
#include <string>
#include <vector>

namespace engine {
class XmlFile;
}

namespace corvantis {

class EquipmentType;
class GameContent;
class GearType;
class PredefinedSquad;
class VehicleType;

// One that the game ships with. Throws where it is missing or no XML.
engine::XmlFile OpenCatalogueFile(const std::string& name);

// These use up the document.
std::vector<std::shared_ptr<VehicleType>> ReadVehicles(engine::XmlFile& file);
std::vector<std::shared_ptr<EquipmentType>> ReadEquipment(engine::XmlFile& file);
std::vector<std::shared_ptr<GearType>> ReadGears(engine::XmlFile& file, const GameContent& equipment);
std::vector<std::shared_ptr<PredefinedSquad>> ReadSquads(engine::XmlFile& file);

}  // namespace corvantis
