/*
 * Measures and places children in rows of equal columns. The number of columns comes from the
 * horizontal room in both passes of Arrange, so the vertical pass finds each child in the same row
 * and column as the horizontal one. Row heights are worked out anew for measuring and for placing.
 */
#include "engine/ui/layout/grid.h"

#include <cmath>

#include "engine/base/type.h"
#include "engine/ui/rectangle.h"

namespace engine {

void Grid::Describe(Members<Grid>& m) {
  m.Base<LayoutGroup>()("columns", &Grid::columns_)("cellSize", &Grid::cellSize_)("spacing", &Grid::spacing_);
}
REGISTER_TYPE(Grid);

void Grid::SetSpacing(Vector2 spacing) { Change(spacing_, spacing); }

int Grid::ColumnsFor(float room) const {
  if (columns_ > 0) return columns_;
  // The last column has no gap after it, hence the added spacing: a room of 320 with cells of 100
  // and gaps of 10 gives 330 / 110 = 3 columns. One column remains even if no cell fits.
  return cellSize_.x > 0 ? std::max(1, static_cast<int>((room + spacing_.x) / (cellSize_.x + spacing_.x))) : 1;
}

std::vector<float> Grid::RowHeights(int columns) const {
  const std::vector<Rectangle*> children = Placed();
  // Rounds up, so 7 children in 3 columns make 3 rows. The columns must be at least 1.
  std::vector<float> heights((children.size() + columns - 1) / columns, cellSize_.y);
  if (cellSize_.y <= 0)
    for (size_t i = 0; i < children.size(); ++i) {
      float& height = heights[i / columns];
      height = std::max(height, children[i]->Measure(Axis::VERTICAL).preferred);
    }
  return heights;
}

LayoutSizes Grid::Measure(Axis axis, float width) const {
  const float around = padding_.Along(axis);
  if (axis == Axis::HORIZONTAL) {
    float cell = cellSize_.x;
    const std::vector<Rectangle*> children = Placed();
    if (cell <= 0)
      for (const Rectangle* child : children) cell = std::max(cell, child->Measure(axis).preferred);
    // Without a fixed number the preferred shape is about square: 7 children ask for 3 columns.
    // The minimum then needs just one.
    const auto columns = static_cast<float>(columns_ > 0 ? columns_ : std::ceil(std::sqrt(children.size())));
    const float one = columns_ > 0 ? columns : 1;
    return {.minimum = one * cellSize_.x + std::max(0.0f, one - 1) * spacing_.x + around,
            .preferred = columns * cell + std::max(0.0f, columns - 1) * spacing_.x + around};
  }
  const std::vector<float> heights = RowHeights(ColumnsFor(width - padding_.Along(Axis::HORIZONTAL)));
  // The loop adds a gap after every row, one too many, so one is taken off first.
  float needed = around - (heights.empty() ? 0 : spacing_.y);
  for (const float height : heights) needed += height + spacing_.y;
  return {needed, needed};
}

void Grid::Arrange(Axis axis) {
  const std::vector<Rectangle*> children = Placed();
  const float room = Room(Axis::HORIZONTAL);
  const auto columns = static_cast<size_t>(ColumnsFor(room));
  if (axis == Axis::HORIZONTAL) {
    const auto gaps = static_cast<float>(columns - 1) * spacing_.x;
    // Three columns in a room of 320 with gaps of 10 get (320 - 20) / 3 = 100 each.
    const float cell = cellSize_.x > 0 ? cellSize_.x : (room - gaps) / static_cast<float>(columns);
    const float start = Start(axis, room, cell * static_cast<float>(columns) + gaps);
    for (size_t i = 0; i < children.size(); ++i)
      Put(*children[i], axis, start + static_cast<float>(i % columns) * (cell + spacing_.x), cell);
    return;
  }
  const std::vector<float> heights = RowHeights(static_cast<int>(columns));
  float at = Start(axis, Room(axis), Measure(axis, Rectangle::Of(Object())->Width()).preferred - padding_.Along(axis));
  for (size_t i = 0; i < children.size(); ++i) {
    // The first child of a later row moves on by the height of the row before.
    if (i > 0 && i % columns == 0) at += heights[i / columns - 1] + spacing_.y;
    Put(*children[i], axis, at, heights[i / columns]);
  }
}

}  // namespace engine
