#include "ui/toolkit/camera/citymapcamera.h"

#include <algorithm>
#include <array>

#include "config/config.h"
#include "config/technicalconfig.h"
#include "engine/animation/curve.h"
#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/screen.h"
#include "engine/view/cameraview.h"

namespace corvantis {
namespace {

using engine::Rect;
using engine::Vector2;
using engine::Vector3;

constexpr float OVERREACH = 5;             // world units that the view may reach beyond its area
constexpr float MOST_BESIDE_CITY = 0.25f;  // of the screen: what the side panels cover
constexpr float MARK = 20;                 // canvas pixels, beyond what the free part leaves beside panels
constexpr float MANAGEMENT_SHARE = 0.3f;   // of half the view, kept inside the east edge

Rect Union(const Rect& one, const Rect& other) {
  return Rect::FromCorners({std::min(one.x, other.x), std::min(one.y, other.y)},
                           {std::max(one.Right(), other.Right()), std::max(one.Top(), other.Top())});
}

// Between two ends in any order.
float Between(float value, float one, float other) {
  return std::clamp(value, std::min(one, other), std::max(one, other));
}

}  // namespace

void CityMapCamera::Init(int gridW, int gridH, float quadSize, int border) {
  gridW_ = gridW;
  gridH_ = gridH;
  quadSize_ = quadSize;
  border_ = border;
  minHeight_ = Cam().Lens().nearPlane + 1;
  SetManagementClamp(true);
}

void CityMapCamera::MakeRoomFor(Vector2 place) {
  if (knownGround.width > 0) knownGround = Union(knownGround, {place.x, place.y, 0, 0});
}

Vector2 CityMapCamera::HalfView() const {
  const engine::Camera& lens = Cam().Lens();
  const float half = std::tan(lens.fieldOfView / 2 * engine::DEGREES_TO_RADIANS);
  return {half * lens.Aspect(), half};
}

Rect CityMapCamera::GridArea(float margin) const {
  return Rect{0, -quadSize_ * gridH_, quadSize_ * gridW_, quadSize_ * gridH_}.Grown(quadSize_ * margin);
}

void CityMapCamera::SetManagementClamp(bool instant) {
  if (!IsInitialized()) return;
  positionBeforeClamp_ = Object().Position();
  isManagement_ = true;
  GoHome(instant);
}

void CityMapCamera::GoHome(bool instant) {
  home_ = GetCameraCenterManagement();
  StartMove(home_, instant);
}

void CityMapCamera::SetDutyClamp(bool instant, bool idleHeight) {
  isManagement_ = false;
  StartMove(GetCameraCenterDuty(idleHeight), instant);
}

void CityMapCamera::FrameHomeAgain() {
  const bool isAsHigh = disableMoving_ || std::abs(Object().Position().y - home_.y) < 0.01f;
  if (isManagement_ && isAsHigh) GoHome(false);
}

void CityMapCamera::FitScreen() {
  if (isManagement_ && IsInitialized()) GoHome(true);
}

void CityMapCamera::MoveToPositionBeforeClamp(bool instant) { StartMove(positionBeforeClamp_, instant); }

void CityMapCamera::StartMove(Vector3 target, bool instant) {
  StopRoutines();
  StartRoutine(MoveTo(target, instant));
}

engine::Routine CityMapCamera::MoveTo(Vector3 target, bool instant) {
  SetDisableMoving(true);
  StopFollowing();
  const Vector3 start = Object().Position();
  const auto blend = engine::Curve::EaseInOut(0, 0, transitionTime, 1);
  for (float elapsed = 0; !instant && elapsed < transitionTime;) {
    elapsed += engine::TheClock().FrameTime();
    Object().SetPosition(Lerp(start, target, blend.Evaluate(elapsed)));
    TriggerOnZoomChanged(Object().Position().y);
    co_await engine::NextFrame();
  }
  StandAt(target);
  SetDisableMoving(false);
}

void CityMapCamera::StandAt(Vector3 position) {
  Object().SetPosition(position);
  lastAllowed_ = position;
}

void CityMapCamera::SetDisableMoving(bool disable) {
  disableMoving_ = disable;
  if (disable) dragAnchor_.reset();
}

Vector3 CityMapCamera::GetCameraCenterDuty(bool idleHeight) const {
  const Rect area = GridArea(border_);
  const float asWide = area.width / 2 / HalfView().x, asDeep = area.height / 2 / HalfView().y;
  if (idleHeight && homeGround.width > 0) return OverHomeGround();
  return {area.Center().x, idleHeight ? std::min(asWide, asDeep) : std::max(asWide, asDeep), area.Center().y};
}

Rect CityMapCamera::HomePart() const {
  const auto& frame = isManagement_ ? managementFrame : homeFrame;
  return frame ? frame->OnScreen() : Cam().Lens().PixelRect();
}

Vector2 CityMapCamera::MiddleOf(const Rect& part, float height) const {
  const engine::Camera& lens = Cam().Lens();
  return (part.Center() - lens.PixelRect().Center()) * (height / lens.PixelsPerUnit(1));
}

// Around the point, with as much of the city as fits instead of the empty ground beyond it.
Vector2 CityMapCamera::PlaceToShow(Vector2 point, float height) const {
  const Rect part = FreePart();
  const Vector2 place = point - MiddleOf(part, height);
  // From where a player sees all his districts he sees the squad too.
  if (isManagement_)
    return height >= HeightOverHomeGround() && homeGround.Contains(point) ? PlaceOverHomeGround(height) : place;
  const Rect city = homeGround.width > 0 ? homeGround : GroundToShow(height);
  const Rect mark = Rect{point.x, point.y, 0, 0}.Grown(homeGround.width > 0 ? RoomForMark(height) : 0);
  const Vector2 shown = FillWith(Union(city, mark), part, place, height);
  if (!seenMap || knownGround.width <= 0) return shown;
  return FillWith(mark, part, FillWith(knownGround, seenMap(), shown, height), height);
}

float CityMapCamera::RoomForMark(float height) const {
  return MARK * engine::Screen::Current().CanvasScale() * height / Cam().Lens().PixelsPerUnit(1);
}

float CityMapCamera::HeightOverHomeGround() const {
  const Rect frame = HomePart();
  return std::max(homeGround.width / frame.width, homeGround.height / frame.height) * Cam().Lens().PixelsPerUnit(1);
}

Vector2 CityMapCamera::PlaceOverHomeGround(float height) const {
  const Vector2 place = homeGround.Center() - MiddleOf(HomePart(), height);
  return knownGround.width > 0 ? FillWith(knownGround, HomePart(), place, height) : place;
}

Vector3 CityMapCamera::OverHomeGround() const {
  const float height = std::max(HeightOverHomeGround(), minHeight_);
  const Vector2 place = PlaceOverHomeGround(height);
  return {place.x, height, place.y};
}

Vector3 CityMapCamera::GetCameraCenterManagement() const {
  if (homeGround.width > 0) {
    const Vector3 home = OverHomeGround();
    const Vector2 place = ClampToArea({home.x, home.z}, home.y);
    return {place.x, home.y, place.y};
  }
  const Rect grid = GridArea(0);
  const Vector2 half = HalfView();
  const float halfAsWide = grid.width / half.x, asDeep = grid.height / 2 / half.y;
  if (halfAsWide < asDeep) return {0, halfAsWide, grid.Center().y};
  return {std::min(grid.width - half.x * asDeep, grid.width / 2), asDeep, grid.Center().y};
}

float CityMapCamera::MaxHeight() const {
  if (!isManagement_) return std::max(GetCameraCenterDuty(false).y, HeightOverHomeGround());
  const Rect area = GridArea(border_);
  return std::max(std::min(area.Right() / HalfView().x, area.height / 2 / HalfView().y), HeightOverHomeGround());
}

void CityMapCamera::CenterCamera() {
  home_ = GetCameraCenterManagement();
  StandAt(isManagement_ ? home_ : GetCameraCenterDuty(true));
}

void CityMapCamera::ResetPosition() {
  CenterCamera();
  ClampCamera();
}

Vector2 CityMapCamera::FillWith(const Rect& ground, const Rect& part, Vector2 place, float height) const {
  const Vector2 half = part.Size() / 2 * (height / Cam().Lens().PixelsPerUnit(1)), aside = MiddleOf(part, height);
  return {Between(place.x, ground.x + half.x - aside.x, ground.Right() - half.x - aside.x),
          Between(place.y, ground.y + half.y - aside.y, ground.Top() - half.y - aside.y)};
}

Vector2 CityMapCamera::Fill(const Rect& part, Vector2 place, float height) const {
  return FillWith(GroundToShow(height), part, place, height);
}

Rect CityMapCamera::GroundToShow(float height) const {
  const Rect grid = GridArea(border_ / 2.0f);
  return knownGround.width > 0 ? grid.Intersection(knownGround.Grown(RoomForMark(height))) : grid;
}

// What panels may cover never has to show the map.
Rect CityMapCamera::LeastFreePart() const {
  if (freeMap) return freeMap(true);
  const Rect screen = Cam().Lens().PixelRect();
  return Rect::Around(screen.Center(), screen.Size() * (1 - 2 * MOST_BESIDE_CITY));
}

// A panel that closes leaves the map where it is, and the player moves it no farther out.
Vector2 CityMapCamera::ClampToPicture(Vector2 place, float height) const {
  const Vector2 farthest = Fill(LeastFreePart(), place, height);
  if (!freeMap) return farthest;
  const Vector2 full = Fill(FreePart(), place, height);
  const Vector2 last =
      height == lastAllowed_.y ? Vector2{lastAllowed_.x, lastAllowed_.z} : full + beyondPicture_ * height;
  return {Between(last.x, full.x, farthest.x), Between(last.y, full.y, farthest.y)};
}

Vector2 CityMapCamera::ClampToArea(Vector2 place, float height) const {
  if (!isManagement_) return ClampToPicture(place, height);
  const Vector2 half = HalfView() * height - Vector2{OVERREACH, OVERREACH};
  const Rect area = GridArea(border_), picture = GridArea(border_ / 2.0f);
  const Vector2 near{Between(place.x, 0, area.Right() - MANAGEMENT_SHARE * half.x),
                     Between(place.y, area.y + half.y, area.Top() - half.y)};
  // A large interface leaves the map less than half of the screen.
  return {managementFrame ? Fill(HomePart(), place, height).x : Between(near.x, picture.x, picture.Right()),
          Between(near.y, picture.y, picture.Top())};
}

void CityMapCamera::ClampCamera() {
  if (!IsInitialized() || Config::instance().devConfig.validation->cameraClampOff) return;
  const Vector3 position = Object().Position();
  const float height = std::max(minHeight_, std::min(position.y, MaxHeight()));
  const Vector2 place = ClampToArea({position.x, position.z}, height), half = HalfView() * height;
  StandAt({place.x, height, place.y});
  beyondPicture_ = (place - Fill(FreePart(), place, height)) / height;
  view_ = Rect::FromCorners(place - half, place + half);
}

Vector3 CityMapCamera::ScreenToWorldPos(Vector2 position) const {
  return Cam().Lens().ScreenToWorld({position.x, position.y, Object().Position().y});
}

Vector3 CityMapCamera::GetMousePositionWithoutY() const {
  const Vector3 ground = GetMousePosition();
  return {ground.x, 0, ground.z};
}

}  // namespace corvantis
