/*
 * Searches the roads that leave a junction, in the order of egress, for one with a given target or
 * bend.
 */
#include "map/roads/navnode.h"

#include "map/roads/navconnection.h"

namespace corvantis {

NavConnection* NavNode::FindConnectionTo(const NavNode& other) const {
  for (NavConnection* road : egress)
    if (road->to == &other) return road;
  // Reached for the junction itself only if no road loops back to it.
  return &other == this && !egress.empty() ? egress.front() : nullptr;
}

// Bends are compared by address, so a copy of one isn't found.
NavConnection* NavNode::FindConnectionThrough(const CityPointNode& interior) const {
  for (NavConnection* road : egress)
    for (const CityPointNode& bend : road->interiorNodes)
      if (&bend == &interior) return road;
  return nullptr;
}

}  // namespace corvantis
