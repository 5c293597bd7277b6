/*
 * Connects a mover to the current PathFinder: each request passes on the component itself as the
 * rules, together with the mask of the graphs it may use. The path comes back as a shared pointer
 * to const, so callers can read it but not change it through that pointer.
 */
#include "map/paths/seeker.h"

#include "config/config.h"
#include "config/technicalconfig.h"
#include "engine/base/log.h"
#include "engine/base/type.h"
#include "engine/scene/sceneobject.h"
#include "engine/text/format.h"
#include "map/paths/pathfinder.h"

namespace corvantis {

// The first two members come from PathRules, which has no description of its own and is therefore
// covered here.
void Seeker::Describe(engine::Members<Seeker>& members) {
  members.Base<engine::Component>()("traversableTags", &Seeker::traversableTags)("tagPenalties", &Seeker::tagPenalties);
  members("graphMask", &Seeker::graphMask);
}
REGISTER_TYPE(Seeker);

std::shared_ptr<const Path> Seeker::StartPath(engine::Vector3 start, engine::Vector3 target) const {
  // Only x and z are logged, the coordinates on the ground.
  if (Config::instance().devConfig.optimizationConfig->showDebugLogSeekPathTask)
    engine::Log(engine::Format("SeekPathTask of {0} from ({1}, {2}) to ({3}, {4})", Object().name, start.x, start.z,
                               target.x, target.z));
  return PathFinder::Current().StartPath(start, target, *this, graphMask);
}

std::shared_ptr<const Path> Seeker::StartPathToNearest(engine::Vector3 start,
                                                       std::function<bool(const CityPointNode&)> suits, float spacing,
                                                       std::function<float(const CityPointNode&)> price) const {
  return PathFinder::Current().StartPathToNearest(start, std::move(suits), *this, graphMask, spacing, std::move(price));
}

}  // namespace corvantis
