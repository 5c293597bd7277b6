// The icon of a scene or an incident: one to three symbols in a ring that shows the time left. It fits any size:
//   <include layout="SceneIcon" name="icon" width="40" height="40"/>
//   icon_->UpdateIcon(scene);
#pragma once
#include <vector>

#include "engine/scene/component.h"
#include "incidents/map/sceneicons.h"
#include "ui/ingame/scenes/warningpulse.h"

namespace engine {
class Icon;
class Ring;
class Shape;
}  // namespace engine

namespace corvantis {

class Incident;

class UISceneIcon final : public engine::Component {
 public:
  static constexpr const char* typeName = "UISceneIcon";
  static void Describe(engine::Members<UISceneIcon>& members);

  // The ring follows these by itself, for an incident its most urgent scene. The symbols stay until the next call.
  void UpdateIcon(Scene& scene);
  void UpdateIcon(const Incident& incident);
  // With an empty ring.
  void UpdateIcon(const SceneIcons& icons);

 private:
  void RectChanged() override { PlaceSymbols(); }
  void Update() override;
  void Draw(const SceneIcons& icons);
  void PlaceSymbols();

  bool inGame_ = false;  // on the map
  engine::Ref<engine::Shape> background_;
  engine::Ref<engine::Ring> ring_;
  engine::Ref<engine::Icon> first_, second_, third_;

  SceneIcons shown_;
  WarningPulse pulse_;
  std::vector<engine::Ref<Scene>> scenes_;
};

}  // namespace corvantis
