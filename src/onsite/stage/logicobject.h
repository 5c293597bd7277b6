#pragma once
#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace corvantis {

class OnsiteScene;
class TaskExecuter;

// Whatever stands on a stage: an item, a member, a vehicle.
class LogicObject : public engine::Component {
 public:
  explicit LogicObject(OnsiteScene& stage) : onsiteScene(stage) {}

  OnsiteScene& onsiteScene;

  virtual engine::Vector3 Position() const;
  void SetPosition(engine::Vector3 position);
  // Whether it takes part in what happens.
  virtual bool Active() const = 0;

  // Only for those who act: members, suspects and vehicles.
  TaskExecuter& Tasks() const { return *taskExecuter_; }

 protected:
  static constexpr float WALKING_SPEED = 1.39f;
  void AddTaskExecuter(float maxSpeed);

 private:
  TaskExecuter* taskExecuter_ = nullptr;
};

}  // namespace corvantis
