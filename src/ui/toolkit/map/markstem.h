// Joins a mark to its place on the map, beside which it stands: a line, and a foot at its end.
#pragma once
#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {
class Rectangle;
}

namespace corvantis {

class MarkStem final : public engine::Component {
 public:
  static constexpr const char* typeName = "MarkStem";
  static void Describe(engine::Members<MarkStem>& members);

  // The mark's offset from its place, in pixels of the canvas.
  void Show(engine::Vector2 offset);

 private:
  engine::Ref<engine::Rectangle> line_, foot_;
};

}  // namespace corvantis
