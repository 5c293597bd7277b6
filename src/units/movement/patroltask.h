#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/math.h"
#include "units/tasks/itask.h"

namespace corvantis {

class District;
class MoveTask;
class Unit;

// Short random legs in the unit's district, never far from its post, until another order comes.
class PatrolTask final : public ITask {
 public:
  explicit PatrolTask(Unit& unit) : unit_(unit) {}

  engine::Routine Execute() override;
  void TaskStarted() override;
  void Abort() override;
  bool GivesWay() const override { return true; }

 private:
  std::optional<engine::Vector3> PostToReturnTo() const;
  std::optional<engine::Vector3> FindNextTarget(District& district);

  Unit& unit_;
  std::vector<engine::Vector3> junctions_;
  std::shared_ptr<MoveTask> leg_;
  bool isCutOff_ = false;  // from its post, such as by a fire: until its next order it patrols where it is
};

}  // namespace corvantis
