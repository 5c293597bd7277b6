// A camera or a drone that stands on the map. The level keeps its record.
#pragma once
#include <memory>

#include "engine/base/event.h"
#include "engine/base/math.h"

namespace corvantis {

class FacilityInstance;
class GameManager;
class IPosMapper;
class Scene;
struct FacilityLabelTemplate;

class FacilityObject : public engine::Subscriber {
 public:
  FacilityObject(std::shared_ptr<FacilityInstance> record, const IPosMapper& mapper);

  const std::shared_ptr<FacilityInstance> instance;
  const FacilityLabelTemplate& kind;

  engine::Vector3 Position() const { return position_; }
  // The record follows.
  virtual void MoveTo(engine::Vector3 place);
  // Whether its range touches the square around this point.
  bool Reaches(engine::Vector3 point, float halfSize = 0) const;

  virtual float GetSearchEfficiency() const { return 0; }
  virtual void Work(const GameManager& game) = 0;  // once a frame
  virtual void OnSold() {}

 protected:
  // One that is still going on.
  bool Sees(const Scene& scene) const;
  engine::Vector3 FromMercator(engine::Vector2 metres) const;

  const IPosMapper& mapper_;
  engine::Vector3 position_;
};

}  // namespace corvantis
