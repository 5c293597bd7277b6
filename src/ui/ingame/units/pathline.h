// A line on the map that leads somewhere, with a dot at each of its stops.
#pragma once
#include <span>
#include <string_view>

#include "engine/base/math.h"
#include "engine/base/ref.h"

namespace engine {
class LineView;
class SceneObject;
}  // namespace engine

namespace corvantis {

enum class PathLineType {
  ROUTE,     // that is being driven
  SELECTED,  // likewise, by a selected unit or to the selected scene
  PATROL,
  PLANNED,  // not yet driven
};

class PathLine {
 public:
  // The parent stands at the world's origin.
  explicit PathLine(engine::SceneObject& parent);
  // From so far away that the player wants no lines.
  static bool AreHidden();

  // On the ground, whatever the points' height.
  void Show(std::span<const engine::Vector3> points, bool stopsAtEach = false);
  void Hide();
  void SetLook(PathLineType type, std::string_view color);
  // So much of its beginning lies behind, and isn't drawn.
  void SetPassed(float length);

 private:
  engine::Ref<engine::LineView> line_, stops_;
};

}  // namespace corvantis
