/*
 * Difficulty levels; a new one goes into both lists below.
 */
#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

enum class Dificulty { EASY, NORMAL, HARD, EXPERT };
ENUMERATORS(Dificulty, EASY, NORMAL, HARD, EXPERT)

}  // namespace corvantis
