/*
 * Career stages, numbered from JUNIOR at 0 to PRINCIPAL at 3.
 */
#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

enum class CareerStage { JUNIOR, MIDDLE, SENIOR, PRINCIPAL };
ENUMERATORS(CareerStage, JUNIOR, MIDDLE, SENIOR, PRINCIPAL)

}  // namespace corvantis
