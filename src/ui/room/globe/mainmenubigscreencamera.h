// Films the globe for an image on the room's big screen.
#pragma once
#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {
class Image;
}

namespace corvantis {

class MainMenuBigscreenCamera final : public engine::Component {
 public:
  static constexpr const char* typeName = "MainMenuBigscreenCamera";
  static void Describe(engine::Members<MainMenuBigscreenCamera>& members);

  void SetShot(const engine::Vector3& position);
  // To where it stood at first.
  void Reset() { SetShot(startingPosition_); }
  // From the far shot at 0 to the close one at 1.
  void CenterOnEarth(float zoom);

 private:
  void Created() override;

  engine::Vector3 earthCameraShotFar_, earthCameraShotClose_, startingPosition_;
  engine::Vector2 resolution_;
  engine::Ref<engine::Image> image_;
};

}  // namespace corvantis
