#pragma once
#include "engine/base/enumerators.h"

namespace corvantis {

// Of story modules and objectives: a game is lost with a MAIN module.
enum class Priority { UNKNOWN, MAIN, OPTIONAL };
ENUMERATORS(Priority, UNKNOWN, MAIN, OPTIONAL)

// For the member that was described last.
template <class Members>
void SpellPriorityInXml(Members& members) {
  using enum Priority;
  members.template XmlNames<Priority>({{"", UNKNOWN}, {"main", MAIN}, {"optional", OPTIONAL}});
}

}  // namespace corvantis
