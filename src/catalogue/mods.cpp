#include "catalogue/mods.h"

#include "catalogue/vehiclesxmls.h"
#include "content/people/customfaces.h"
#include "content/people/facesdatabase.h"
#include "core/text/languagetexts.h"
#include "mods/customcalls.h"
#include "mods/incidentsoverrides.h"
#include "mods/modplaces.h"
#include "mods/modsloader.h"

namespace corvantis {

void LoadMods() {
  ModsLoader::Scan();
  modLanguages = ModsLoader::GetModsOfType(ModType::LANGUAGES);
  CustomCalls::Load();
  IncidentsOverrides::LoadIncidents();
  IncidentsOverrides::LoadPopularities();
}

void LoadModPictures(StringToSprite& pictures) {
  VehiclesXMLs::LoadIcons(pictures);
  IncidentsOverrides::LoadWorksIcons(pictures);
  CustomFaces::LoadFaces(FacesDatabase::instance(), pictures);
  CustomFaces::LoadHats(FacesDatabase::instance(), pictures);
  CheckPlacesOfMods();
}

}  // namespace corvantis
