/*
 * Places a road at its target junction; `to` must be set first.
 */
#include "map/roads/navconnection.h"

#include "map/roads/navnode.h"

namespace corvantis {

engine::Vector3 NavConnection::GetPoint() const { return to->position; }

}  // namespace corvantis
