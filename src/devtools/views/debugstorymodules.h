#pragma once
#include "engine/scene/component.h"
#include "engine/ui/graphics/text.h"

namespace corvantis {

// Lists the story modules and their running events, while the settings say "printActiveStoryModules".
class DebugStoryModules final : public engine::Component {
 public:
  static constexpr const char* typeName = "DebugStoryModules";
  static void Describe(engine::Members<DebugStoryModules>& members);

 private:
  void Update() override;

  engine::Ref<engine::SceneObject> storyListing_;
  engine::Ref<engine::Text> text_;
};

}  // namespace corvantis
