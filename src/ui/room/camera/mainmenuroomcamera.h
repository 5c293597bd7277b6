// Takes the menu's camera from its drifting shot of the room to the big screen and back, around what is in the way.
#pragma once
#include "engine/scene/component.h"

namespace engine {
class VirtualCamera;
}

namespace corvantis {

class MainMenuRoomCamera final : public engine::Component {
 public:
  static constexpr const char* typeName = "MainMenuRoomCamera";
  static void Describe(engine::Members<MainMenuRoomCamera>& members);

  void CenterOnScreen();
  void MakeIdle();

 private:
  void Created() override { SetCamera(*idleCamera_); }
  void SetCamera(engine::VirtualCamera& camera);
  void SetDrifting(bool drifts);
  engine::Routine ShowScreen();
  engine::Routine BackToIdle();
  engine::Routine BackByTrack();
  engine::Routine SafeMovement(const engine::VirtualCamera& target);
  bool IsBlocked(const engine::VirtualCamera& target) const;

  engine::Ref<engine::VirtualCamera> screenCamera_, safeCamera_, idleCamera_, trackCamera_, transitionCamera_, current_;
  float trackCameraSpeed_ = 1;
  bool isIdle_ = true;  // or on the way there
};

}  // namespace corvantis
