#include "devtools/harness/seekerdrone.h"

#include "core/collections/random.h"
#include "devtools/views/debugmarks.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "map/paths/path.h"
#include "map/paths/pathfinder.h"
#include "map/roads/navnode.h"
#include "map/roads/roadgraph.h"

namespace corvantis {

void SeekerDrone::StartSearching() {
  StopRoutines();
  StartRoutine(Explore());
}

void SeekerDrone::StartSearchSpecificNodes(const NavNode& from, const NavNode& to) {
  StopRoutines();
  StartRoutine(Search(&from, &to));
}

std::string SeekerDrone::Stop() {
  StopRoutines();
  return engine::Format("{0} searches done, {1} found no way", searchesDone_, searchesFailed_);
}

engine::Routine SeekerDrone::Explore() {
  for (const auto nodes = RoadGraph::Current()->GetNavNodes(); !nodes.empty();) {
    const NavNode* from = &RandomElement(nodes);
    co_await Search(from, &RandomElement(nodes));
  }
}

engine::Routine SeekerDrone::Search(const NavNode* from, const NavNode* to) {
  const auto path = PathFinder::Current().StartPath(from->position, to->position, {}, 1);
  co_await engine::Until([&] { return path->isDone; });
  ++searchesDone_;
  DebugMarks::Get().ShowRoute(path->vectorPath);
  if (path->reachesTarget) co_return;
  ++searchesFailed_;
  engine::Log(engine::Format("No way - {0} -- {1} {2}", from->id, to->id, path->errorLog));
}

}  // namespace corvantis
