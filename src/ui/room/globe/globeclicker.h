// How near the camera is to the globe: the wheel moves it, and it moves back by itself once a place is let go.
#pragma once
#include "engine/scene/component.h"

namespace corvantis {

class MainMenuBigscreenCamera;

class GlobeClicker final : public engine::Component {
 public:
  static constexpr const char* typeName = "GlobeClicker";
  static void Describe(engine::Members<GlobeClicker>& members);

  bool blockZoom = false;  // of the wheel and of the way back

  float ZoomLevel() const { return zoomLevel_; }  // 0 is far, 1 close
  // Steps count less, the closer it is.
  void UpdateZoom(float step);
  // After a moment.
  void ZoomOut();
  // Calls that off.
  void RestartCustomZoom();
  // The far shot, nothing blocked or pending, and the globe as at the start.
  void ResetClicker();

 private:
  void Update() override;

  engine::Ref<MainMenuBigscreenCamera> screenCamera_;
  float zoomSpeed_ = 1;
  float zoomLevel_ = 0;
  bool zoomsOut_ = false;
  float zoomOutDelay_ = 0;
};

}  // namespace corvantis
