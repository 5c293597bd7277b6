#include "ui/ingame/scenes/sceneroute.h"

#include "engine/scene/world.h"
#include "units/chase/scenemovement.h"

namespace corvantis {

void SceneRoute::Show(SceneMovement& movement) {
  engine::SceneObject& own = engine::World::Current().Create(movement.Object().name + " route");
  own.Add(std::make_shared<SceneRoute>(movement, engine::World::Current().Create("lines", &own)));
}

void SceneRoute::LateUpdate() {
  if (!movement_) return Object().Destroy();
  lines_->SetActive(!PathLine::AreHidden());
  if (line_.Follow(movement_->GetTaskExecuter())) line_.SetLook(PathLineType::SELECTED, "story");
}

}  // namespace corvantis
