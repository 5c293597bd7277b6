// Knows the city's grid, and from it where the camera may be: on duty all over the city, in management beside the
// panels on the left.
#pragma once
#include <functional>

#include "ui/toolkit/camera/mapcamera.h"

namespace engine {
class Rectangle;
}

namespace corvantis {

class CityMapCamera : public MapCamera {
 public:
  float transitionTime = 1;  // seconds of a scripted move
  // What a duty and the management open on, in x and z, and the parts of the screen that it fills there. Without them,
  // all of both.
  engine::Rect homeGround;
  engine::Rect knownGround;  // beyond it lies nothing to see, so that the camera looks away from there; may be empty
  // Something happens there, though it may be beyond the known ground.
  void MakeRoomFor(engine::Vector2 place);
  engine::Ref<engine::Rectangle> homeFrame, managementFrame;

  // Sizes are tiles. Starts in management, at its home.
  void Init(int gridW, int gridH, float quadSize, int border);
  // Of the screen: the part on which this mode opens, and the one that no panel covers now.
  engine::Rect HomePart() const;
  engine::Rect FreePart() const { return !isManagement_ && freeMap ? freeMap(false) : HomePart(); }
  // The part that a duty's panels leave now, or the least that they ever leave. Without it, the part on which it opens.
  std::function<engine::Rect(bool atLeast)> freeMap;
  // All that shows the map now, also between marks and notices.
  std::function<engine::Rect()> seenMap;

  // Both set the limits of their mode and move to its home.
  void SetManagementClamp(bool instant);
  void SetDutyClamp(bool instant, bool idleHeight);
  // For when the management's frame has changed. Who has zoomed keeps his view.
  void FrameHomeAgain();
  // For when the screen has, which shows another part of the map anyway.
  void FitScreen();

  // The player can't move the camera meanwhile.
  engine::Routine MoveTo(engine::Vector3 target, bool instant);
  // To where it stood when management began.
  void MoveToPositionBeforeClamp(bool instant);
  bool DisableMoving() const { return disableMoving_; }
  void SetDisableMoving(bool disable);

  // At the idle height the home ground fills its frame or, without one, the city the screen; at the other one all of
  // the city is seen.
  engine::Vector3 GetCameraCenterDuty(bool idleHeight) const;
  engine::Vector3 GetCameraCenterManagement() const;
  void CenterCamera();
  float MinHeight() const { return minHeight_; }
  float MaxHeight() const override;

  engine::Vector3 ScreenToWorldPos(engine::Vector2 position) const override;
  engine::Vector3 GetMousePositionWithoutY() const;
  void ClampCamera() override;
  void ResetPosition() override;

 protected:
  bool IsInitialized() const { return quadSize_ > 0; }
  engine::Vector2 PlaceToShow(engine::Vector2 point, float height) const override;

  float minHeight_ = 0;

 private:
  // Half the ground seen from a height of 1. It changes with the window.
  engine::Vector2 HalfView() const;
  // The grid with so many tiles around it, in x and z.
  engine::Rect GridArea(float margin) const;
  float RoomForMark(float height) const;  // in world units
  float HeightOverHomeGround() const;
  engine::Vector2 PlaceOverHomeGround(float height) const;
  engine::Vector3 OverHomeGround() const;
  // On the ground seen from this height, from the screen's middle to that of such a part.
  engine::Vector2 MiddleOf(const engine::Rect& part, float height) const;
  // Where this ground fills this part of the screen, or lies within it.
  engine::Vector2 FillWith(const engine::Rect& ground, const engine::Rect& part, engine::Vector2 place,
                           float height) const;
  // The map's picture, with room for the marks at its edge.
  engine::Rect GroundToShow(float height) const;
  // Fills the part with that.
  engine::Vector2 Fill(const engine::Rect& part, engine::Vector2 place, float height) const;
  engine::Rect LeastFreePart() const;
  engine::Vector2 ClampToArea(engine::Vector2 place, float height) const;
  engine::Vector2 ClampToPicture(engine::Vector2 place, float height) const;
  void StartMove(engine::Vector3 target, bool instant);
  void GoHome(bool instant);
  void StandAt(engine::Vector3 position);

  int gridW_ = 0, gridH_ = 0, border_ = 0;
  float quadSize_ = 0;
  bool isManagement_ = true, disableMoving_ = false;
  engine::Vector3 positionBeforeClamp_, home_;  // the latter in management
  engine::Vector3 lastAllowed_;                 // where the last clamp or scripted move left the camera
  engine::Vector2 beyondPicture_;               // there: how far from where the picture fills the free part, in heights
};

}  // namespace corvantis
