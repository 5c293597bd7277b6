#pragma once
#include "scenarios/events/callevent.h"

namespace corvantis {

// A neighbour asks for squads of one service, to be at the edge of the map before a countdown ends.
class BackupEvent final : public CallEvent {
 public:
  explicit BackupEvent(std::vector<EventParam> given);

 private:
  std::shared_ptr<Location> FindLocation() override;
  void PrepareScene(IncidentScene& scene) override;
  void SceneAppeared(Scene& scene) override;
};

}  // namespace corvantis
