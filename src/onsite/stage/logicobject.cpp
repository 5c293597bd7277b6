#include "onsite/stage/logicobject.h"

#include "engine/scene/sceneobject.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {

engine::Vector3 LogicObject::Position() const { return Object().LocalPosition(); }

void LogicObject::SetPosition(engine::Vector3 position) { Object().SetLocalPosition(position); }

void LogicObject::AddTaskExecuter(float maxSpeed) {
  taskExecuter_ = &Object().Add<TaskExecuter>();
  taskExecuter_->updateCategory = UpdateCategory::ONSITE_UNITS;
  taskExecuter_->maxSpeed = maxSpeed;
}

}  // namespace corvantis
