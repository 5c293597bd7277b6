// Lets traffic back up behind the scenes that block a road, and flow again when they have ended.
#pragma once
#include <map>
#include <optional>
#include <vector>

#include "core/update/updatable.h"
#include "simulation/traffic/jamtree.h"

namespace corvantis {

class GameManager;
class Scene;

class RoadblockJamController final : public Updatable {
 public:
  enum class JamId : int {};
  static constexpr int UPDATES_TO_CONGESTION_UPDATE = 100;  // frames left out between two steps

  // From now on the game's scenes start and clear their jams, and the end of a duty clears those that grow.
  void Follow(GameManager& game);

  // For a scene that begins to block its road after it has appeared. The jam clears when the scene ends.
  void JamBehind(Scene& scene, float sizeFactor);

  JamId StartCongestion(NavConnection& blocked, float sizeFactor = 1);
  // In cars a game second; 0: as fast as it grew. Only the first call for a jam counts.
  void ClearCongestion(JamId id, float speed = 0);
  void ClearAllCongestionImmediately();  // but for what is clearing already

  size_t JamCount() const { return jams_.size(); }
  // Those on which units are slowed, each once.
  std::vector<const NavConnection*> JammedRoads() const;
  engine::Event<> CongestionChanged;

  void CustomUpdate() override;

 private:
  struct Jam {
    JamTree tree;
    std::optional<float> releaseSpeed = {};  // none while it grows
  };
  UpdateCategory GetUpdateCategory() const override { return UpdateCategory::LARGE_AREA_SIMULATION; }
  void Step(float gameSeconds);

  std::map<JamId, Jam> jams_;
  int startedJams_ = 0;
  int updateCounter_ = 0;
  float sinceLastStep_ = 0;  // game seconds
};

}  // namespace corvantis
