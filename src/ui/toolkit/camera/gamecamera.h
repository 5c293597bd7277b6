// The city's camera in the player's hands: dragging and flicking pan it; the wheel, keys and two fingers zoom.
#pragma once
#include "ui/toolkit/camera/citymapcamera.h"
#include "ui/toolkit/camera/glide.h"
#include "ui/toolkit/camera/zoomvelocity.h"

namespace corvantis {

class ScreenShake;

class GameCamera final : public CityMapCamera {
 public:
  static constexpr float MIN_POSITION_Y = 1;
  static inline bool mouseScrollWheelActive = true;  // off: no zooming at all

  // While somebody listens to the first of these, the pointer draws a box instead of panning when Ctrl is held.
  engine::Event<> SelectionStarted, SelectionMoved, SelectionFinished;
  engine::Event<int> UnitGroupWanted;  // Ctrl with 1 to 9; counted from 0

  // For a city of so many tiles.
  void Init(int gridW, int gridH);
  void Enable() override;

  ScreenShake& Shaker() const { return *shaker_; }  // no zooming while it shakes

  // What was clicked is in sight, but upright the panel that opens may cover it.
  void KeepClearOfPanel(engine::Vector3 clicked);
  // So that a drag doesn't jump after the pointer was away.
  void SetLastPostionOnMousePosition();
  double LastZoomChangeInvokeTime() const { return lastZoomChangeInvokeTime_; }
  static bool IsPointerOverInterface();
  bool IsMouseOverCity() const;  // false for a finger on a tag

 private:
  void Created() override;
  void Update() override;
  void LateUpdate() override;

  bool TakesInput() const;
  bool IsTagUnderPointer() const;
  void HandleDrag();
  void HandleSelection();
  void Pinch();
  void Zoom();
  void ZoomBy(float share);
  void HandleGlide();

  ZoomVelocity zoom_;
  Glide glide_;
  ScreenShake* shaker_ = nullptr;
  engine::Vector3 lastFramePosition_;
  std::optional<engine::Vector2> selectionStart_;  // on the screen
  bool drawsBox_ = false;
  double lastZoomChangeInvokeTime_ = 0;
  size_t lastFingerCount_ = 0;
};

}  // namespace corvantis
