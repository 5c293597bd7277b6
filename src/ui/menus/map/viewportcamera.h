// Looks straight down on a city's picture, without perspective. Places of the ground are x to the east, y to the north.
#pragma once
#include "engine/base/math.h"
#include "ui/toolkit/camera/camerabase.h"

namespace corvantis {

class ViewportCamera final : public CameraBase {
 public:
  static constexpr float MIN_VIEWPORT_SIZE = 1, HEIGHT = 50;

  // It sees the objects of this layer alone, and never looks past the map.
  void Init(const engine::Rect& map, int layer);

  // Shows as much as is needed for the area to fit into that part of the screen.
  void CenterOn(const engine::Rect& area, const engine::Rect& onScreen);
  void Drag(engine::Vector2 pixels);  // the ground goes along
  void Pan(engine::Vector2 pixels);   // by a finger
  void Zoom(float factor);            // below 1 it comes closer
  // Two fingers are by so much farther apart. The ground between them stays where it is.
  void Spread(float pixels, engine::Vector2 middle);

  float Size() const;  // half the height that it sees
  engine::Vector2 ScreenToWorldPos(engine::Vector2 position) const;

 private:
  float UnitsPerPixel() const;
  engine::Vector2 Center() const;
  // With the ground at that place of the screen.
  void Place(engine::Vector2 ground, engine::Vector2 onScreen, float size);

  engine::Rect map_;
};

}  // namespace corvantis
