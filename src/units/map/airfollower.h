#pragma once
#include "units/map/unit.h"

namespace corvantis {

// An aircraft. It flies straight, at one height, and its district is the one below it.
class AirFollower final : public Unit {
 public:
  static constexpr float ALTITUDE = 0.05f;

  bool IsAirUnit() const override { return true; }
  void PlaceAt(engine::Vector3 position) override;
  std::shared_ptr<MoveTask> GetMoveTask(engine::Vector3 target, bool exact) override;
  std::shared_ptr<const Path> GetMovePath(engine::Vector3 target) const override;

  engine::Vector3 velocity;  // by game seconds; a new flight takes it over

 private:
  std::shared_ptr<District> FindDistrict() const override;
  void CustomUpdate() override;
};

}  // namespace corvantis
