#pragma once
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

class MapPin;

// Keeps labels of the map from covering each other: each steps aside for those before it. One lives for a frame.
class KeepClear {
 public:
  // How far a label may go from its place, and in what steps, in pixels of the canvas.
  explicit KeepClear(engine::Vector2 reach, engine::Vector2 step = {28, 14});

  void AddObstacle(const engine::Rect& onCanvas) { taken_.push_back(onCanvas); }
  void AddObstacle(const MapPin& pin, engine::Vector2 size);
  // Moves it a little towards the nearest free place, if there is one.
  void Place(MapPin& pin, engine::Vector2 size);
  // The way from here to that place, which it takes; none where all is taken.
  engine::Vector2 StepAside(const engine::Rect& here);

 private:
  std::vector<engine::Vector2> steps_;  // the shortest first
  std::vector<engine::Rect> taken_;
};

}  // namespace corvantis
