#pragma once
#include <memory>

#include "engine/base/ref.h"
#include "units/orders/gotopoitask.h"

namespace corvantis {

class Scene;

// Takes suspects to a police station, the injured to a hospital or an empty tank to a fire station, and then returns
// to the scene if that still needs this service. For Unit::TryTransportToPOI.
class TransportToPOITask final : public ITask, public ITaskWithDestination {
 public:
  // `scene` may be null.
  TransportToPOITask(Unit& unit, PoiType station, Scene* scene, bool outsideCity = false);

  void TaskStarted() override;
  engine::Routine Execute() override;
  void Abort() override;
  std::optional<engine::Vector3> GetDestination() const override { return goToPOI_.GetDestination(); }

 private:
  bool IsStillNeeded() const;

  Unit& unit_;
  const PoiType station_;
  const engine::Ref<Scene> scene_;
  GoToPOITask goToPOI_;
};

}  // namespace corvantis
