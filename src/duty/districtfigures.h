// What goes on in a district, for its labels.
#pragma once
#include "catalogue/objecttype.h"

namespace corvantis {

class District;

// Scenes where somebody has been.
int InterventionCount(const District& district);
int GetNumberOfUnits(const District& district, ObjectType type);

}  // namespace corvantis
