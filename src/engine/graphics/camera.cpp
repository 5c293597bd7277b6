/*
 * Works out where a camera draws and how points pass between world, viewport and screen. PixelRect
 * gives the area in pixels, and HalfHeight the extent seen at a distance; the conversions in both
 * directions rest on these two. Nothing is kept between calls, so a changed field counts at once.
 */
#include "engine/graphics/camera.h"

#include "engine/base/type.h"
#include "engine/graphics/texture.h"

namespace engine {

void Camera::Describe(Members<Camera>& m) {
  m("orthographic", &Camera::orthographic)("fieldOfView", &Camera::fieldOfView)("size", &Camera::size);
  m("nearPlane", &Camera::nearPlane)("farPlane", &Camera::farPlane)("viewport", &Camera::viewport);
  m("background", &Camera::background)("layers", &Camera::layers);
}

Vector2 Camera::TargetSize() const {
  return target ? Vector2{static_cast<float>(target->Width()), static_cast<float>(target->Height())} : screenSize;
}

Rect Camera::PixelRect() const {
  const Vector2 size = TargetSize();
  return {viewport.x * size.x, viewport.y * size.y, viewport.width * size.x, viewport.height * size.y};
}

float Camera::Aspect() const {
  const Rect rect = PixelRect();
  // A rectangle without height gives 1 instead of a division by zero.
  return rect.height > 0 ? rect.width / rect.height : 1;
}

Matrix4 Camera::ViewMatrix() const {
  const Quaternion back = rotation.Inverse();
  // Undoes the camera's placement: the position has to be turned back as well, since the matrix
  // moves after it rotates.
  return Matrix4::Transform(back * -position, back, {1, 1, 1});
}

Matrix4 Camera::ProjectionMatrix() const {
  const float aspect = Aspect();
  return orthographic ? Matrix4::Orthographic(-size * aspect, size * aspect, -size, size, nearPlane, farPlane)
                      : Matrix4::Perspective(fieldOfView, aspect, nearPlane, farPlane);
}

float Camera::HalfHeight(float distance) const {
  // At 60 degrees and distance 10 this is 10 * tan(30°), about 5.77; an orthographic view has the
  // same extent at every distance.
  return orthographic ? size : distance * std::tan(fieldOfView * DEGREES_TO_RADIANS / 2);
}

// With 1080 pixels of height and those 5.77 units, about 93.5 pixels for each unit.
float Camera::PixelsPerUnit(float distance) const { return PixelRect().height / 2 / HalfHeight(distance); }

float Camera::PixelsPerUnitAt(Vector3 point) const {
  // The limit also keeps points at or behind the camera from giving a zero or negative scale.
  return PixelsPerUnit(std::max(WorldToViewport(point).z, nearPlane));
}

// The conversions work in the camera's own axes: they stay exact far from the world's origin, where the inverse
// of a whole matrix loses digits.
Vector3 Camera::WorldToViewport(Vector3 point) const {
  const Vector3 seen = rotation.Inverse() * (point - position);
  const float half = HalfHeight(seen.z);
  // The middle of the view is 0.5. With an orthographic size of 5, a point 5 units above the
  // middle gets 0.5 + 5 / 10 = 1, the upper edge. z stays a distance, which ViewportToWorld needs
  // for the way back.
  return {0.5f + seen.x / (2 * half * Aspect()), 0.5f + seen.y / (2 * half), seen.z};
}

Vector3 Camera::ViewportToWorld(Vector3 point) const {
  const float half = HalfHeight(point.z);
  // In perspective, a z of 0 gives the camera's position whatever x and y are.
  return position + rotation * Vector3{(point.x - 0.5f) * 2 * half * Aspect(), (point.y - 0.5f) * 2 * half, point.z};
}

Vector3 Camera::ViewportToScreen(Vector3 point) const {
  const Rect rect = PixelRect();
  return {rect.x + point.x * rect.width, rect.y + point.y * rect.height, point.z};
}

Vector3 Camera::ScreenToViewport(Vector3 point) const {
  const Rect rect = PixelRect();
  return {(point.x - rect.x) / rect.width, (point.y - rect.y) / rect.height, point.z};
}

Vector3 Camera::WorldToScreen(Vector3 point) const { return ViewportToScreen(WorldToViewport(point)); }
Vector3 Camera::ScreenToWorld(Vector3 point) const { return ViewportToWorld(ScreenToViewport(point)); }

Ray Camera::ViewportToRay(Vector2 point) const {
  const Vector3 start = ViewportToWorld({point.x, point.y, nearPlane});
  // Orthographic rays are parallel; those in perspective spread from the position, which needs a
  // near plane above 0 to give them a direction.
  return {start, orthographic ? rotation * FORWARD : (start - position).Normalized()};
}

Ray Camera::ScreenToRay(Vector2 point) const { return ViewportToRay(Vector2(ScreenToViewport(Vector3(point)))); }

}  // namespace engine
