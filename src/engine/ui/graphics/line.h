// Places children side by side: a Row from the left, a Column from the top.
#pragma once
#include "engine/ui/layout/layoutgroup.h"

namespace engine {

class Line : public LayoutGroup {
 public:
  static constexpr const char* typeName = "Line";
  static void Describe(Members<Line>& members);

  void SetSpacing(float spacing);
  // Children without a size of their own grow until they are equally large or the room is used.
  void SetExpands(bool expands);

  LayoutSizes Measure(Axis axis, float width) const override;

 protected:
  explicit Line(Axis along) : along_(along) {}

 private:
  void Arrange(Axis axis) override;
  void ArrangeAlong();
  void Equalize(const std::vector<Rectangle*>& children, std::vector<LayoutSizes>& sizes, float room) const;
  void ArrangeAcross(Axis across);

  Axis along_;
  float spacing_ = 0;
  bool expands_ = false;
  bool stretches_ = true;  // children without a size of their own fill the room across the line
};

class Row final : public Line {
 public:
  static constexpr const char* typeName = "Row";
  static void Describe(Members<Row>& members);
  Row() : Line(Axis::HORIZONTAL) { vertical_ = VerticalAlignment::MIDDLE; }
};

class Column final : public Line {
 public:
  static constexpr const char* typeName = "Column";
  static void Describe(Members<Column>& members);
  Column() : Line(Axis::VERTICAL) {}
};

}  // namespace engine
