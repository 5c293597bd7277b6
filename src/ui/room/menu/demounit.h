// The sign of a vehicle in the menu's city. It has no squad and takes no orders.
#pragma once
#include <span>
#include <string_view>
#include <vector>

#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {
class Graphic;
}

namespace corvantis {

class TaskExecuter;
class UnitPlate;

class DemoUnit final : public engine::Component {
 public:
  static constexpr const char* typeName = "DemoUnit";
  static void Describe(engine::Members<DemoUnit>& members);

  void SetVehicle(std::string_view id);
  // For ever, between those junctions that are near the start.
  void Patrol(engine::Vector3 start, std::span<const engine::Vector3> junctions);
  void Stop();

  const TaskExecuter& Executer() const { return *taskExecuter_; }
  engine::Color ServiceColor() const;

 private:
  engine::Routine EnqueuePatrol(std::vector<engine::Vector3> junctions);

  engine::Ref<UnitPlate> plate_;
  engine::Ref<engine::Graphic> halo_;
  engine::Ref<TaskExecuter> taskExecuter_;
};

}  // namespace corvantis
