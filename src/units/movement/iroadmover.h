#pragma once
#include "engine/base/math.h"

namespace corvantis {

class NavConnection;
class NavNode;
class TaskExecuter;

// Whatever drives on the roads. It ends with the game, as they do.
class IRoadMover {
 public:
  virtual TaskExecuter& GetTaskExecuter() const = 0;
  // Accelerates, and tells how far it gets in this frame.
  virtual float EffectiveSpeed() = 0;
  virtual void OnTargetOutOfReach(engine::Vector3) {}
  // It was sent there between duties, and has arrived.
  virtual void OnPlaced(engine::Vector3) {}

  const NavConnection* currentRoad = nullptr;
  const NavNode* currentNode = nullptr;  // the junction that it heads for, or has passed last

 protected:
  ~IRoadMover() = default;
};

}  // namespace corvantis
