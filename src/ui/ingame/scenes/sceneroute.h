// The way that an event's moving scene will take, such as a convoy's.
#pragma once
#include "engine/scene/component.h"
#include "ui/ingame/units/routeline.h"

namespace corvantis {

class SceneMovement;

class SceneRoute final : public engine::Component {
 public:
  // It goes when the scene does.
  static void Show(SceneMovement& movement);
  SceneRoute(SceneMovement& movement, engine::SceneObject& lines)
      : movement_(&movement), lines_(&lines), line_(lines) {}

 private:
  void LateUpdate() override;

  const engine::Ref<SceneMovement> movement_;
  const engine::Ref<engine::SceneObject> lines_;
  RouteLine line_;
};

}  // namespace corvantis
