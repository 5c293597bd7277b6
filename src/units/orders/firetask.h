#pragma once
#include <functional>
#include <memory>
#include <optional>

#include "catalogue/assets/unitstatustype.h"
#include "engine/base/math.h"
#include "units/orders/firehose.h"
#include "units/tasks/itask.h"

namespace corvantis {

struct Path;

// The steps that the orders at the city fire are made of. Whichever is under way hears of an abort.
class FireTask : public ITask {
 public:
  void Abort() override;
  bool IsRefilling() const;
  // Where the unit stands, or is about to drive.
  engine::Vector3 Place() const;

 protected:
  FireTask(Unit& unit, CityFire& fire) : unit_(unit), fire_(fire) {}

  // The nearest place by road that suits; none where no way leads to any. For the others see Unit::GetPathToNearest.
  engine::Routine FindNearest(std::optional<engine::Vector3>& found, std::function<bool(engine::Vector3)> suits,
                              float spacing = 0, std::function<float(engine::Vector3)> price = {});
  // With the siren, as near as the roads lead. Stops early once `goesOn` says no, and is then not `arrived`.
  engine::Routine Drive(engine::Vector3 target, bool& arrived, std::function<bool()> goesOn = {},
                        UnitStatusType status = UnitStatusType::GOING_TO_INCIDENT);
  // Until the cells beside the unit are out, or the tank is empty.
  engine::Routine Spray();
  engine::Routine Refill();
  bool IsFireAround() const;
  bool HasWater() const;

  Unit& unit_;
  CityFire& fire_;

 private:
  std::shared_ptr<ITask> step_;
  std::shared_ptr<const Path> way_;  // to the place found last, until it has driven there
  std::optional<FireHose> hose_;
};

}  // namespace corvantis
