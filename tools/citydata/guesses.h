// What the settings leave out.
#pragma once
#include "citydata/outline.h"
#include "citydata/settings.h"

namespace citydata {

// Name, country, population, the looks of its people and its climate.
void FillIn(CitySettings& settings, const Extract& extract, const Outline& outline);
// Where the map puts the name of the city, else amid its shops and restaurants.
Point CenterOf(const Extract& extract, const Outline& outline, const std::string& name);

}  // namespace citydata
