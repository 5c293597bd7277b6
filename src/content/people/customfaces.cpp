#include "content/people/customfaces.h"

#include "content/people/facesdatabase.h"
#include "engine/base/ignorecase.h"
#include "engine/base/log.h"
#include "engine/files/file.h"
#include "engine/text/culture.h"
#include "engine/text/utf8.h"
#include "mods/modfiles.h"
#include "mods/modpicture.h"
#include "mods/modsloader.h"

namespace corvantis::CustomFaces {
namespace {

namespace fs = std::filesystem;
using enum HatType;

constexpr std::pair<std::string_view, HatType> HAT_FILES[] = {{"medic", MEDIC},
                                                              {"police", POLICE},
                                                              {"policeSergeant", POLICE_SERGEANT},
                                                              {"swat", SWAT},
                                                              {"riot", RIOT},
                                                              {"fire", FIRE},
                                                              {"heavyFire", HEAVY_FIRE},
                                                              {"fireSergeant", FIRE_SERGEANT},
                                                              {"army", ARMY},
                                                              {"doctor", MEDIC_DOCTOR},
                                                              {"dispatcher", DISPATCHER},
                                                              {"bomb", BOMB},
                                                              {"radioactive", RADIOACTIVE}};

std::optional<HatType> HatOf(const fs::path& file) {
  const std::string name = file.stem();
  for (const auto& [known, type] : HAT_FILES)
    if (known == name) return type;
  engine::LogWarning("Couldnt assign hat " + name + " to hatProvider - no hat has the name of " + file.string());
  return std::nullopt;
}

void LoadHatSet(const fs::path& folder, FacesDatabase::Hats hats, FacesDatabase& database,
                StringToSprite& pictures) try {
  for (const fs::path& file : ModFiles::FilesIn(folder, ".png"))
    if (const auto type = HatOf(file); type && LoadSprite(file, file.native(), pictures)) hats[*type] = file;
  const std::string name = folder.filename(), country = engine::ToUpper(name);
  const bool isDefault = engine::EqualIgnoringCase(name, "default");
  if (!isDefault && !engine::IsCountry(country))
    engine::LogWarning(folder.string() + ": there is no such country, expected two letters like AT");
  (isDefault ? database.defaultHats : database.countryHats[country]) = std::move(hats);
} catch (const std::exception& failure) {
  engine::LogWarning("Error when loading hats directory: " + folder.string() + " - " + failure.what());
}

}  // namespace

void LoadFaces(FacesDatabase& database, StringToSprite& pictures) {
  for (const fs::path& mod : ModsLoader::GetModsOfType(ModType::FACES))
    for (const fs::path& set : ModFiles::FoldersIn(mod))
      for (const fs::path& file : ModFiles::FilesIn(set, ".png"))
        if (LoadSprite(file, file.native(), pictures)) database.AddFace(set.filename(), file.stem(), file);
}

void LoadHats(FacesDatabase& database, StringToSprite& pictures) {
  const FacesDatabase::Hats builtIn = database.defaultHats;
  for (const fs::path& mod : ModsLoader::GetModsOfType(ModType::HATS))
    for (const fs::path& set : ModFiles::FoldersIn(mod)) LoadHatSet(set, builtIn, database, pictures);
}

}  // namespace corvantis::CustomFaces
