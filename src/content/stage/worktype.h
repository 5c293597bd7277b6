#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

// What the progress bar of an item on site stands for.
enum class WorkType {
  FIRE,
  TECH,
  POLICE,
  MEDICAL,
  HANDCUFF,
  TICKET,
  DEAD,
  SEARCH,
  DYING,
  ONSITE_SEARCH,
  REPRIMAND,
  BOMB
};
ENUMERATORS(WorkType, FIRE, TECH, POLICE, MEDICAL, HANDCUFF, TICKET, DEAD, SEARCH, DYING, ONSITE_SEARCH, REPRIMAND,
            BOMB)

}  // namespace corvantis
