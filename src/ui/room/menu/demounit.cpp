#include "ui/room/menu/demounit.h"

#include "catalogue/gamecontent.h"
#include "engine/scene/world.h"
#include "engine/ui/graphics/shape.h"
#include "map/paths/seeker.h"
#include "ui/ingame/units/unitplate.h"
#include "ui/room/props/decorationchance.h"
#include "units/movement/mapmovetask.h"
#include "units/movement/patrolrange.h"
#include "units/tasks/taskexecuter.h"

namespace corvantis {
namespace {

constexpr float DEMO_ACCELERATION = 0.1f, DEMO_MAX_SPEED = 0.5f;
constexpr float SHARE_THAT_LINGERS = 0.7f, SHORTEST_LINGERING = 1, LONGEST_LINGERING = 6;

class DemoPatrolTask final : public ITask {
 public:
  DemoPatrolTask(TaskExecuter& executer, std::vector<engine::Vector3> junctions)
      : executer_(executer), junctions_(std::move(junctions)) {}

  engine::Routine Execute() override {
    for (;; co_await engine::NextFrame()) {
      const engine::Vector3 target = AnyDecoration(PatrolTargets(junctions_, executer_.Position()));
      leg_ = std::make_shared<MapMoveTask>(executer_, target, false);
      co_await leg_->Execute();
    }
  }
  void Abort() override {
    if (leg_) leg_->Abort();
  }

 private:
  TaskExecuter& executer_;
  std::vector<engine::Vector3> junctions_;
  std::shared_ptr<MoveTask> leg_;
};

}  // namespace

void DemoUnit::Describe(engine::Members<DemoUnit>& m) {
  m.Base<Component>()("plate", &DemoUnit::plate_)("halo", &DemoUnit::halo_);
}
REGISTER_TYPE(DemoUnit);

void DemoUnit::SetVehicle(std::string_view id) {
  if (const auto vehicle = GameContent::instance().GetVehicleTypeById(id)) plate_->Show(*vehicle);
  halo_->SetColor(ServiceColor().WithAlpha(halo_->GetColor().a));
}

engine::Color DemoUnit::ServiceColor() const { return plate_->Object().Get<engine::Shape>()->GetColor(); }

void DemoUnit::Patrol(engine::Vector3 start, std::span<const engine::Vector3> junctions) {
  engine::SceneObject& vehicle = engine::World::Current().Create("vehicle", &Object());
  vehicle.Add<Seeker>();
  taskExecuter_ = &vehicle.Add<TaskExecuter>();
  taskExecuter_->updateCategory = UpdateCategory::MAP_UNITS;
  taskExecuter_->acceleration = DEMO_ACCELERATION;
  taskExecuter_->maxSpeed = DEMO_MAX_SPEED;
  taskExecuter_->AttachToNode(start);
  taskExecuter_->SetPosition(start);
  std::vector near(junctions.begin(), junctions.end());
  std::erase_if(near, [&](engine::Vector3 junction) { return engine::Distance(junction, start) > MAX_PATROL_RANGE; });
  StartRoutine(EnqueuePatrol(std::move(near)));
}

engine::Routine DemoUnit::EnqueuePatrol(std::vector<engine::Vector3> junctions) {
  if (DecorationChance().Value() < SHARE_THAT_LINGERS)
    co_await engine::Seconds(engine::Lerp(SHORTEST_LINGERING, LONGEST_LINGERING, DecorationChance().Value()));
  taskExecuter_->EnqueueTask(std::make_shared<DemoPatrolTask>(*taskExecuter_, std::move(junctions)));
}

void DemoUnit::Stop() {
  StopRoutines();
  taskExecuter_->AbortAllTasks();
}

}  // namespace corvantis
