#include "map/paths/seeker.h"

#include "engine/base/type.h"
#include "map/paths/pathfinder.h"

namespace corvantis {

void Seeker::Describe(engine::Members<Seeker>& members) {
  members.Base<engine::Component>()("traversableTags", &Seeker::traversableTags)("tagPenalties", &Seeker::tagPenalties);
  members("graphMask", &Seeker::graphMask);
}
REGISTER_TYPE(Seeker);

std::shared_ptr<const Path> Seeker::StartPath(engine::Vector3 start, engine::Vector3 target) const {
  return PathFinder::Current().StartPath(start, target, *this, graphMask);
}

}  // namespace corvantis
