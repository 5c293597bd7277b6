#pragma once
#include <memory>

#include "engine/scene/component.h"

namespace corvantis {

class IncidentScene;

// What a scene is likely to need. Empty for a call's scenes: of those the player knows only what the caller has told.
class SceneHintsList final : public engine::Component {
 public:
  static constexpr const char* typeName = "SceneHintsList";
  static void Describe(engine::Members<SceneHintsList>& members);

  void SetHints(std::shared_ptr<IncidentScene> scene);

 private:
  void Refresh();

  std::shared_ptr<IncidentScene> scene_;
  engine::Ref<engine::SceneObject> hintTemplate_;
};

}  // namespace corvantis
