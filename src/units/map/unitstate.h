#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

// Decides what a unit does with orders. HIDE: it has set itself up as a station.
enum class UnitState { NORMAL, GOING_TO_POI, IMMOBILIZED, DEAD, HIDE, DONT_DISTURB };
ENUMERATORS(UnitState, NORMAL, GOING_TO_POI, IMMOBILIZED, DEAD, HIDE, DONT_DISTURB)

// Why a unit may have to stand still. It moves again when the last reason is gone.
enum class Hindrance { WEATHER, SNOW, CLOSED_SCENE };

}  // namespace corvantis
