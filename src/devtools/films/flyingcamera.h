// Takes the map's camera out of the player's hands, for footage: it circles a point of the ground, and may be tilted.
#pragma once
#include <functional>

#include "devtools/ondemand.h"

namespace corvantis {

// It begins where the camera stands.
class FlyingCamera final : public OnDemand<FlyingCamera> {
 public:
  struct Pose {
    float distance = 100;         // in world units; an upright screen stands further back
    float tilt = 0, heading = 0;  // degrees from straight down, and from north
  };

  // The point is asked for in every frame. Moves take so many seconds.
  void Aim(std::function<engine::Vector3()> point, float seconds);
  void Fly(Pose pose, float seconds);

 private:
  struct Move {
    double start = 0;
    float seconds = 0;
    float Progress() const;
  };
  void InitializeSingleton() override;
  void Destroyed() override;
  void Update() override;

  std::function<engine::Vector3()> point_;
  engine::Vector3 aim_, aimBefore_;
  Pose pose_, poseBefore_, poseWanted_;
  Move aiming_, flying_;
};

}  // namespace corvantis
