// What the settings leave out.
#pragma once
#include "citydata/outline.h"
#include "citydata/settings.h"

namespace citydata {

// Name, country, population, the looks of its people and its climate.
void FillIn(CitySettings& settings, const Extract& extract, const Outline& outline);
// The name of what lies in the outline; where the map names several places, the one that the file is called after.
std::string NameOnMap(const Extract& extract, const Outline& outline, const std::string& fileName);
// Its cities, towns and villages, the most important first.
std::vector<const Spot*> TownsIn(const Extract& extract, const Outline& outline);
// Where the map puts the name of the city, else amid its shops and restaurants.
Point CenterOf(const Extract& extract, const Outline& outline, const std::string& name);

}  // namespace citydata
