// Knows the city's grid, and moves between the home views of a duty and of the management.
#pragma once
#include <functional>

#include "ui/toolkit/camera/mapcamera.h"
#include "ui/toolkit/camera/mapframing.h"

namespace corvantis {

class CityMapCamera : public MapCamera {
 public:
  float transitionTime = 1;  // seconds of a scripted move

  // What the screens show, and where.
  struct Subject {
    MapGround ground;                                // all of the grid, unless somebody knows better
    std::function<MapParts()> onDuty, inManagement;  // without them, the whole screen
  } subject;

  // Sizes are tiles. Starts in management, at its home.
  void Init(int gridW, int gridH, float quadSize, int border);

  // Both set the limits of their mode and move to its home.
  void SetManagementClamp(bool instant);
  void SetDutyClamp(bool instant, bool idleHeight);
  // For when the part of the screen has changed that shows the map. Who has zoomed keeps his view.
  void FrameHomeAgain();
  // Shows the whole city again, unless the player has zoomed in. Any move of his own ends the flight.
  void FlyHome();
  // For when the screen has. In management that shows another part of the map anyway.
  void FitScreen();

  // The player can't move the camera meanwhile.
  engine::Routine MoveTo(engine::Vector3 target, bool instant);
  // To where it stood when management began.
  void MoveToPositionBeforeClamp(bool instant);
  bool DisableMoving() const { return disableMoving_; }
  void SetDisableMoving(bool disable);

  // These are for the mode that it is in.
  MapFraming Framing() const;
  engine::Vector3 GetCameraCenterDuty(bool idleHeight) const;
  engine::Vector3 GetCameraCenterManagement() const { return GetCameraCenterDuty(true); }
  void CenterCamera() { GoHome(true); }
  float MinHeight() const { return minHeight_; }
  float MaxHeight() const override { return Framing().GreatestHeight(); }

  engine::Vector3 ScreenToWorldPos(engine::Vector2 position) const override;
  engine::Vector3 GetMousePositionWithoutY() const;
  void ClampCamera() override;
  void ResetPosition() override;

 protected:
  bool IsInitialized() const { return quadSize_ > 0; }
  engine::Vector2 PlaceToShow(engine::Vector2 point, float height) const override;
  bool IsInSight(engine::Vector2 point) const override;

  float minHeight_ = 0;

 private:
  // With so many tiles around it, in x and z.
  engine::Rect Grid(float margin) const;
  bool IsAsHighAsHome() const;
  void StartMove(engine::Vector3 target, bool instant);
  void GoHome(bool instant);
  void StandAt(engine::Vector3 position) override;

  int gridW_ = 0, gridH_ = 0, border_ = 0;
  float quadSize_ = 0;
  bool isManagement_ = true, disableMoving_ = false;
  float homeHeight_ = 0;  // when it last went home
  engine::Vector3 positionBeforeClamp_;
  engine::Vector3 lastAllowed_{0, 1, 0};  // where the last clamp, flight or scripted move left the camera
};

}  // namespace corvantis
