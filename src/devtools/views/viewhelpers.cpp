// Components for trying things out in a layout.
#include <optional>

#include "engine/base/log.h"
#include "engine/scene/component.h"
#include "engine/scene/sceneobject.h"
#include "engine/view/cameraview.h"

namespace corvantis {

// Gives the active children of its roots one size, for as long as that is changed.
struct ScaleAll final : engine::Component {
  static constexpr const char* typeName = "ScaleAll";
  static void Describe(engine::Members<ScaleAll>& m) {
    m.Base<Component>()("roots", &ScaleAll::roots)("scale", &ScaleAll::scale);
  }

  void Started() override {
    for (engine::SceneObject* root : roots)
      for (const auto& child : root->Children())
        if (child->IsActiveSelf()) children.emplace_back(child.get());
  }
  void Update() override {
    if (std::exchange(applied, scale) == scale) return;
    for (engine::SceneObject* child : children)
      if (child) child->SetLocalScale({scale, scale, scale});
  }

  std::vector<engine::Ref<engine::SceneObject>> roots, children;
  float scale = 1;
  std::optional<float> applied;
};
REGISTER_TYPE(ScaleAll);

// Lets the camera on its object draw everything with one shader.
struct RenderWithShader final : engine::Component {
  static constexpr const char* typeName = "RenderWithShader";
  static void Describe(engine::Members<RenderWithShader>& m) {
    m.Base<Component>()("replaceShader", &RenderWithShader::replaceShader);
  }

  void Enabled() override {
    engine::Log("Replacement shader ON");
    Object().Get<engine::CameraView>()->Lens().shader = replaceShader;
  }
  void Disabled() override {
    engine::Log("Replacement shader OFF");
    Object().Get<engine::CameraView>()->Lens().shader.clear();
  }

  std::string replaceShader;
};
REGISTER_TYPE(RenderWithShader);

}  // namespace corvantis
