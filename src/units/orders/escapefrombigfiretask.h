#pragma once
#include <vector>

#include "engine/base/ref.h"
#include "units/orders/firetask.h"

namespace corvantis {

class Scene;

// Drives out of the flames. A scene that the unit was on its way to goes on expecting it.
class EscapeFromBigFireTask final : public FireTask {
 public:
  EscapeFromBigFireTask(Unit& unit, CityFire& fire, Scene* expectedAt);

  engine::Routine Execute() override;
  void TaskStarted() override;
  void TaskEnded() override;
  void Abort() override;

 private:
  const engine::Ref<Scene> expectedAt_;
  std::vector<engine::Vector2Int> tried_;
};

}  // namespace corvantis
