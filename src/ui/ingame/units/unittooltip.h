#pragma once
#include "ui/toolkit/tooltips/tooltipcontent.h"

namespace corvantis {

class Unit;

// Its vehicle, its crew and whom it carries.
TooltipContent DescribeUnit(const Unit& unit);

}  // namespace corvantis
