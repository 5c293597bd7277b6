#pragma once
#include <functional>

#include "units/movement/mapmovetask.h"

namespace corvantis {

class IRoadMover;

// Keeps the mover's road and junction up to date.
void TurnTowards(IRoadMover& mover, const CityPointNode& node);

// Keeps the mover's road up to date, and fails where the roads end far from the target. Between duties the mover is
// put there instead.
class RoadMoveTask final : public MapMoveTask {
 public:
  RoadMoveTask(IRoadMover& mover, engine::Vector3 target, bool exactPosition);

  bool checkLastNodeDistance = true;  // off: as near as the roads lead is near enough
  std::function<void(const MaybeGraphNode&)> onNewPathNode;

 private:
  float TravelDistance() override;
  bool Accept(Route& route) override;
  void OnNewPathNode(const MaybeGraphNode& point) override;
  void OnTargetReached() override;
  void TeleportUnlessReached(Route& route);

  IRoadMover& mover_;  // of the executer's object
};

}  // namespace corvantis
