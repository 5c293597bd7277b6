#pragma once
#include "map/records/cityclimate.h"

namespace citydata {

// Each row that is all zeros gets what is usual at that latitude, or what fits the mean temperatures that are told.
void FillInClimate(corvantis::CityClimate& climate, double latitude);

}  // namespace citydata
