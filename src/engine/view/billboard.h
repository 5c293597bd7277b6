// Keeps its object facing a camera: markers and labels that stand upright on the screen.
#pragma once
#include "engine/scene/component.h"

namespace engine {

class CameraView;

class Billboard final : public Component {
 public:
  static constexpr const char* typeName = "Billboard";
  static void Describe(Members<Billboard>& members);

  Ref<CameraView> camera;  // none: the main one

 private:
  void Enabled() override { Face(); }
  void LateUpdate() override { Face(); }
  void Face();
};

}  // namespace engine
