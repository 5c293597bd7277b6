// The shapes that stand for services and stories, filled or as an outline.
#pragma once
#include "engine/base/enumerators.h"
#include "engine/ui/graphic.h"

namespace engine {

enum class ShapeKind : uint8_t { CIRCLE, SHIELD, HEXAGON, DIAMOND };
ENUMERATORS(ShapeKind, CIRCLE, SHIELD, HEXAGON, DIAMOND)

class Shape final : public Graphic {
 public:
  static constexpr const char* typeName = "Shape";
  static void Describe(Members<Shape>& members);

  ShapeKind Kind() const { return kind_; }
  void SetKind(ShapeKind kind);
  void SetBorder(float width, const Color& color);

  void Draw(DrawList& list, const DrawPlace& place) const override;

 private:
  ShapeKind kind_ = ShapeKind::CIRCLE;
  float border_ = 0;
  Color borderColor_ = CLEAR;
};

}  // namespace engine
