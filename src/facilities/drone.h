// A camera that flies: round its patrol during a duty, and at any time to a spot that it is sent to.
#pragma once
#include <optional>

#include "facilities/cctv.h"

namespace corvantis {

class DroneInstance;

class Drone final : public CcTv {
 public:
  Drone(const std::shared_ptr<DroneInstance>& record, const IPosMapper& mapper);

  // In flying order; from the last it flies back to the first.
  const std::vector<engine::Vector3>& Points() const { return points_; }
  const std::optional<engine::Vector3>& Destination() const { return destination_; }

  // A new patrol begins where the drone is.
  void AddPathPoint(engine::Vector3 place);
  void MovePathPoint(size_t index, engine::Vector3 place);
  // It gives up its patrol and stays there.
  void SendTo(engine::Vector3 place);
  // Its first point comes along.
  void MoveTo(engine::Vector3 place) override;

  float GetSearchEfficiency() const override;
  void Work(const GameManager& game) override;

 private:
  void FlyToDestination(float step);
  void Patrol(float step);
  void RecordPoints();

  DroneInstance& record_;
  std::vector<engine::Vector3> points_;
  size_t targetIndex_ = 0;
  std::optional<engine::Vector3> destination_;
};

}  // namespace corvantis
