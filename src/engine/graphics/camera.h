// How the world is seen: plain data that works without a window. It looks along its own z axis.
// Screen points are pixels from the bottom left of what it draws into; their z is the distance from the
// camera along its view.
#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/math.h"

namespace engine {

class Texture;

struct Camera {
  static constexpr const char* typeName = "Camera";
  static void Describe(Members<Camera>& members);
  enum class Clear { NOTHING, DEPTH, COLOR };

  Vector3 position = {};
  Quaternion rotation = {};
  bool orthographic = false;
  float fieldOfView = 60;  // vertical, in degrees
  float size = 5;          // orthographic: half the height seen, in world units
  float nearPlane = 0.3f, farPlane = 1000;
  Rect viewport{0, 0, 1, 1};       // the part of the screen or the texture it fills
  Vector2 screenSize{1920, 1080};  // in pixels; a target's own size takes its place
  float density = 1;               // screen pixels for each pixel that widths of lines are given in
  Clear clear = Clear::COLOR;
  Color background = BLACK;
  uint32_t layers = ~0u;                      // bit n: draws what is on layer n
  std::shared_ptr<Texture> target = nullptr;  // none: the screen
  Vector3 sortAxis = {};    // blended things are drawn from far to near; with an axis, from low to high along it
  std::string shader = {};  // when given, everything is drawn with this one instead of its own

  Vector2 TargetSize() const;
  Rect PixelRect() const;
  float Aspect() const;
  Matrix4 ViewMatrix() const;
  Matrix4 ProjectionMatrix() const;
  Matrix4 ViewProjection() const { return ProjectionMatrix() * ViewMatrix(); }

  Vector3 WorldToViewport(Vector3 point) const;  // 0 to 1 over the camera's part of the screen
  Vector3 ViewportToWorld(Vector3 point) const;
  Vector3 WorldToScreen(Vector3 point) const;
  Vector3 ScreenToWorld(Vector3 point) const;
  Vector3 ScreenToViewport(Vector3 point) const;
  Vector3 ViewportToScreen(Vector3 point) const;
  Ray ViewportToRay(Vector2 point) const;  // starts at the near plane
  Ray ScreenToRay(Vector2 point) const;
  // How many pixels one world unit covers at this distance along the view.
  float PixelsPerUnit(float distance) const;
  // The same at a point of the world; what is nearer than the near plane counts as on it.
  float PixelsPerUnitAt(Vector3 point) const;
  // Half of what it sees from top to bottom at this distance, in world units.
  float HalfHeight(float distance) const;
};

}  // namespace engine
