#pragma once
#include <functional>
#include <optional>
#include <span>
#include <vector>

#include "engine/base/math.h"

namespace engine {
class Canvas;
class SceneObject;
}  // namespace engine

namespace corvantis {

class MapPin;

// Keeps labels of the map from covering each other: each steps aside for those before it.
class KeepClear {
 public:
  // How far a label may go from its place, and in what steps, in pixels of the canvas.
  explicit KeepClear(engine::Vector2 reach = {}, engine::Vector2 step = {28, 14});

  // A new frame begins.
  void Clear() { taken_.clear(), marks_.clear(); }
  void AddObstacle(const engine::Rect& onCanvas) { taken_.push_back(onCanvas); }
  void AddObstacle(const MapPin& pin, engine::Vector2 size);
  // Lies free unless there is no other place.
  void AddMark(const engine::Rect& onCanvas) { marks_.push_back(onCanvas); }
  void AddMark(const MapPin& pin, engine::Vector2 size);
  // The way from here to the nearest free place, which it takes; none where all is taken.
  engine::Vector2 StepAside(const engine::Rect& here);
  // The same, but the way that it went before will do while there is room, unless the nearest place is far nearer.
  // Nothing where all is taken.
  std::optional<engine::Vector2> StepAside(const engine::Rect& here, engine::Vector2 before);
  // The same, but only to a place that will do; nothing where there is none.
  std::optional<engine::Vector2> StepAside(const engine::Rect& here, std::function<bool(engine::Vector2 step)> willDo);
  // The same, but only to a place within the room.
  std::optional<engine::Vector2> StepAsideWithin(const engine::Rect& room, const engine::Rect& here);
  // All around the canvas.
  void AddOutside(const engine::Canvas& own);
  // All that the screens show in front of the labels' canvas, up to the notices.
  void AddPanels(const engine::Canvas& own);
  // Moves it a little towards the nearest free place, if there is one, and returns the offset that it has there. The
  // shape is the label's, around its pin.
  engine::Vector2 Place(MapPin& pin, const engine::Rect& shape);
  static void MoveTo(MapPin& pin, engine::Vector2 offset);
  // For many labels of one kind: moves each as little as the others and the obstacles let it, so that they keep their
  // order on the map. Those far below a panel stay there.
  void Spread(std::span<engine::Rect> labels, const engine::Rect& screen) const;

 private:
  std::optional<engine::Vector2> FreeStep(const engine::Rect& here,
                                          const std::function<bool(engine::Vector2 step)>& willDo) const;
  bool IsFree(const engine::Rect& there, bool mayHideMarks = false) const;
  struct Spreading {
    engine::Rect* label;
    engine::Vector2 place;  // where its middle belongs
  };
  bool SpreadOnce(std::span<const Spreading> labels, const engine::Rect& screen, bool mayStandBeside) const;
  bool IsFarBelowPanel(const engine::Rect& label, const engine::Rect& screen) const;
  void AddBoxesOf(const engine::SceneObject& object, const engine::Canvas& own);

  std::vector<engine::Vector2> steps_;  // the shortest first
  std::vector<engine::Rect> taken_, marks_;
};

}  // namespace corvantis
