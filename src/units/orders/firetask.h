#pragma once
#include <functional>
#include <memory>
#include <optional>

#include "catalogue/assets/unitstatustype.h"
#include "engine/base/math.h"
#include "units/orders/firehose.h"
#include "units/tasks/itask.h"

namespace corvantis {

class MoveTask;
struct Path;

// The steps that the orders at the city fire are made of. Whichever is under way hears of an abort.
class FireTask : public ITask {
 public:
  void Abort() override;
  bool IsRefilling() const;

 protected:
  FireTask(Unit& unit, CityFire& fire) : unit_(unit), fire_(fire) {}

  struct Goal {
    Goal(engine::Vector3 place, float distance = 0, std::shared_ptr<const Path> way = nullptr)
        : place(place), distance(distance), way(std::move(way)) {}
    engine::Vector3 place;
    float distance;  // by road
    std::shared_ptr<const Path> way;
  };
  // The nearest place by road that suits; none where no way leads to any. For the spacing see Unit::GetPathToNearest.
  engine::Routine FindNearest(std::function<bool(engine::Vector3)> suits, std::optional<Goal>& found,
                              float spacing = 0);
  // With the siren, as near as the roads lead. Stops early once `goesOn` says no, and is then not `arrived`.
  engine::Routine Drive(Goal target, bool& arrived, std::function<bool()> goesOn = {},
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
  std::optional<FireHose> hose_;
};

}  // namespace corvantis
