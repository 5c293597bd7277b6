/*
 * Reads the mods in two steps: first what they contain, then their pictures. LoadMods scans the
 * folders before anything asks for mods, and gathers the language files without reading them here.
 */
#include "catalogue/mods.h"

#include <algorithm>

#include "catalogue/vehiclesxmls.h"
#include "content/people/customfaces.h"
#include "content/people/facesdatabase.h"
#include "core/text/languagetexts.h"
#include "mods/customcalls.h"
#include "mods/incidentsoverrides.h"
#include "mods/modfiles.h"
#include "mods/modsloader.h"
#include "mods/startrecord.h"

namespace corvantis {

void LoadMods() {
  ModsLoader::Scan();
  readsModLanguage = StartRecord::Reading;
  // Cleared first, so that another call doesn't list the same files twice.
  modLanguages.clear();
  for (const auto& mod : ModsLoader::GetModsOfType(ModType::LANGUAGES))
    std::ranges::copy(ModFiles::FilesIn(mod, ".txt"), std::back_inserter(modLanguages));
  CustomCalls::Load();
  IncidentsOverrides::LoadIncidents();
  IncidentsOverrides::LoadPopularities();
}

// All loaders write into the same collection of pictures, so their order matters where two use one
// name.
void LoadModPictures(StringToSprite& pictures) {
  VehiclesXMLs::LoadIcons(pictures);
  IncidentsOverrides::LoadWorksIcons(pictures);
  CustomFaces::LoadFaces(FacesDatabase::instance(), pictures);
  CustomFaces::LoadHats(FacesDatabase::instance(), pictures);
}

}  // namespace corvantis
