#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace corvantis {

// Records how a head moves, and makes a loop of it. Only an editor of scenes could store that.
class HeadbobAnalyzer final : public engine::Component {
 public:
  static constexpr const char* typeName = "HeadbobAnalyzer";
  static void Describe(engine::Members<HeadbobAnalyzer>& members);

  int FramesToAnalyze = 105, LoopingLength = 35, BlendRangeRadius = 10;
  engine::Ref<engine::SceneObject> TargetHeadCamera;
  std::string ExportFileName = "Headbob";

  // Once that is done: the place's x, y and z, then the angles around them.
  std::array<engine::Curve, 6> loop;

 private:
  void Started() override;
  void Update() override;
  void MakeAnimation();

  std::vector<engine::Vector3> Position_;
  std::vector<engine::Quaternion> Rotation_;
};

}  // namespace corvantis
