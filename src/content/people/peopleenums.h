// NONE always means not chosen yet.
#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

enum class Race { NONE, AFAM, ASIAN, WHITE };
ENUMERATORS(Race, NONE, AFAM, ASIAN, WHITE)

enum class Age { NONE, ADULT, CHILD, OLD, TEEN };
ENUMERATORS(Age, NONE, ADULT, CHILD, OLD, TEEN)

enum class Sex { NONE, FEMALE, MALE };
ENUMERATORS(Sex, NONE, FEMALE, MALE)

// The campaign's family.
enum class CustomPersonDetails { NONE, DAUGHTER, WIFE };
ENUMERATORS(CustomPersonDetails, NONE, DAUGHTER, WIFE)

// Any but NONE, all equally likely.
Race RandomRace();
Age RandomAge();
Sex RandomSex();

}  // namespace corvantis
