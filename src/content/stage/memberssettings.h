// How much each occupation cares for a kind of on-site item, and how well it works on it.
#pragma once
#include "content/stage/onsiteitemtype.h"

namespace corvantis {

enum class WorkTable { POLICE, MEDICAL, DOCTOR, FIRE, ROBOT, DOG };

struct BaseWork {
  float priority = 0;    // 0: never takes it on
  float efficiency = 0;  // 0: gets nowhere, whatever skill and gear
};

BaseWork GetBaseWork(WorkTable table, OnsiteItemType item);

}  // namespace corvantis
