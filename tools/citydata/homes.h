// Houses that the map lacks.
#pragma once
#include <vector>

#include "citydata/extract.h"
#include "citydata/places.h"

namespace citydata {

// Where the map has few of the houses along the streets that people live in, this adds some on the free land beside
// them, as far as the box goes. They have no numbers yet.
void MakeUpHouses(const Extract& extract, const Box& box, std::vector<Building>& houses);

}  // namespace citydata
