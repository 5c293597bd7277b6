/*
 * Loads vehicle types and icons from the player's vehicle mods. Both functions walk the same mods,
 * one taking the .xml files and the other the .png files.
 */
#include "catalogue/vehiclesxmls.h"

#include "catalogue/gamecontent.h"
#include "catalogue/vehicletype.h"
#include "engine/data/xml.h"
#include "engine/files/file.h"
#include "mods/modfiles.h"
#include "mods/modpicture.h"
#include "mods/modsloader.h"

namespace corvantis::VehiclesXMLs {
namespace {

// The try spans the whole function, so a file that fails is logged and the loop in LoadTypes goes
// on with the next.
void AddDocument(const std::filesystem::path& file, GameContent& content) try {
  engine::XmlFile document(engine::ReadFile(file), file);
  content.AddVehicles(document);
} catch (const std::exception& failure) {
  engine::LogError("error when trying to load vehicle mod: " + file.string() + " - " + failure.what());
}

}  // namespace

void LoadTypes(GameContent& content) {
  for (const auto& mod : ModsLoader::GetModsOfType(ModType::VEHICLES))
    for (const auto& file : ModFiles::FilesIn(mod, ".xml")) AddDocument(file, content);
}

// van.png is stored as "Vehicles/van", the name that VehicleIcon() gives for the id "van".
void LoadIcons(StringToSprite& pictures) {
  for (const auto& mod : ModsLoader::GetModsOfType(ModType::VEHICLES))
    for (const auto& file : ModFiles::FilesIn(mod, ".png"))
      LoadSprite(file, VehicleType::ICONS_FOLDER + file.stem().string(), pictures);
}

}  // namespace corvantis::VehiclesXMLs
