// Places children in cells, row by row.
#pragma once
#include "engine/ui/layout/layoutgroup.h"

namespace engine {

class Grid final : public LayoutGroup {
 public:
  static constexpr const char* typeName = "Grid";
  static void Describe(Members<Grid>& members);

  // A width of 0 shares the room among the columns; a height of 0 follows the largest cell of the row.
  void SetSpacing(Vector2 spacing);

  LayoutSizes Measure(Axis axis, float width) const override;

 private:
  void Arrange(Axis axis) override;
  int ColumnsFor(float room) const;
  std::vector<float> RowHeights(int columns) const;

  int columns_ = 0;  // 0: as many as fit
  Vector2 cellSize_, spacing_;
};

}  // namespace engine
