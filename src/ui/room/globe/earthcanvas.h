// The globe's picture on the big screen: it grows and fades in, shrinks and fades out.
#pragma once
#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace corvantis {

class EarthCanvas final : public engine::Component {
 public:
  static constexpr const char* typeName = "EarthCanvas";
  static void Describe(engine::Members<EarthCanvas>& members);

  void ShowEarth();
  void HideEarth();

 private:
  void Started() override;
  engine::Routine Move(float target);
  void Show(float shown);

  engine::Ref<engine::SceneObject> filmed_;  // the globe and its camera, which cost nothing while they aren't seen
  float speed_ = 1;                          // whole ways a second
  engine::Vector2 hideSize_, showSize_;
  float shown_ = 0;
};

}  // namespace corvantis
