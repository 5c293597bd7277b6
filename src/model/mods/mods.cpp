#include "model/mods/mods.h"

#include "content/people/facesdatabase.h"
#include "core/text/languagetexts.h"
#include "model/mods/customcalls.h"
#include "model/mods/customfaces.h"
#include "model/mods/incidentsoverrides.h"
#include "model/mods/modplaces.h"
#include "model/mods/modsloader.h"
#include "model/mods/vehiclesxmls.h"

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
