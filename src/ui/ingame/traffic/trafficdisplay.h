// Draws the jammed roads as glowing lines, while the map's traffic layer is on.
#pragma once
#include "engine/scene/component.h"

namespace engine {
class LineMesh;
}

namespace corvantis {

class RoadblockJamController;
class RoadGraph;
enum class WayCongestionDisplayMode;

class TrafficDisplay final : public engine::Component {
 public:
  // On an object of its own at the world's origin.
  void Show(RoadblockJamController& jams, RoadGraph& roads);

 private:
  void DrawAllRoads(RoadGraph& roads, WayCongestionDisplayMode mode);
  void UpdateDisplay(const RoadblockJamController& jams);

  std::shared_ptr<engine::LineMesh> lines_;
};

}  // namespace corvantis
