// Tells the shaders how far around its object solids that are `revealed` are seen. The values are global: one at a
// time.
#pragma once
#include "engine/scene/component.h"

namespace corvantis {

class RevealShaderController : public engine::Component {
 public:
  static constexpr const char* typeName = "RevealShaderController";
  static void Describe(engine::Members<RevealShaderController>& members);

  float radius = 0;

 private:
  void LateUpdate() override;
};

}  // namespace corvantis
