/*
 * Checks the step from world positions to grid cells and back, and the lists of cells around a
 * cell. The second cell index grows towards negative z. Lists are compared element by element, so
 * their order is fixed here too, and cells outside the given grid size are left out.
 */
#include "core/math/gridfunctions.h"

#include <gmock/gmock.h>

#include <limits>

#include "support/logrecord.h"

namespace corvantis {
namespace {

using engine::Vector2Int;
using engine::Vector3;
using Cells = std::vector<Vector2Int>;

TEST(GridFunctions, CellsOfPositions) {
  EXPECT_EQ(GridFunctions::GetCell({10.5f, 0, -7.9f}, 2), (Vector2Int{5, 3}));
  EXPECT_EQ(GridFunctions::GetCell({1, 0, 3}, 2), (Vector2Int{0, 1}));
  // z = 3 lies outside the grid. -3 / 2 is cut towards zero to -1, which GetCell turns into 1 and
  // this form keeps.
  EXPECT_EQ(GridFunctions::GetCellWithoutBounds({1, 0, 3}, 2), (Vector2Int{0, -1}));
  EXPECT_EQ(GridFunctions::GetCellCenter({0, 0}, 4), (Vector3{2, 0, -2}));
  // (3 + 0.5) * 4 = 14 and -(1 + 0.5) * 4 = -6.
  EXPECT_EQ(GridFunctions::GetCellCenter({3, 1}, 4), (Vector3{14, 0, -6}));
  // These do not fit an int. The cell returned must lie so far out that even a grid 2^20 wide
  // holds none of its neighbours.
  for (const float nowhere : {1e30f, -1e30f, std::numeric_limits<float>::quiet_NaN()}) {
    const Vector2Int cell = GridFunctions::GetCell({nowhere, 0, nowhere}, 2);
    EXPECT_TRUE(GridFunctions::GetAdjacentCells(cell, 1 << 20, 1 << 20).empty()) << nowhere;
  }
}

TEST(GridFunctions, SequencesKeepTheirOrderAndTheGrid) {
  EXPECT_EQ(GridFunctions::GetAdjacentCells({0, 0}, 5, 5), (Cells{{0, 1}, {1, 0}, {1, 1}}));
  EXPECT_EQ(GridFunctions::GetAdjacentCells({2, 2}, 5, 5),
            (Cells{{1, 1}, {1, 2}, {1, 3}, {2, 1}, {2, 3}, {3, 1}, {3, 2}, {3, 3}}));

  EXPECT_EQ(GridFunctions::GetCellsInRange({2, 2}, 1, 5, 5), (Cells{{2, 3}, {2, 1}, {1, 2}, {3, 2}}));
  // Distance is the steps along x plus those along y, so range 2 covers 4 + 8 cells, without the
  // centre.
  EXPECT_EQ(GridFunctions::GetCellsInRange({2, 2}, 2, 5, 5),
            (Cells{{2, 3}, {2, 1}, {2, 4}, {2, 0}, {1, 2}, {3, 2}, {1, 3}, {1, 1}, {3, 3}, {3, 1}, {0, 2}, {4, 2}}));
  EXPECT_EQ(GridFunctions::GetCellsInRange({4, 4}, 1, 5, 5), (Cells{{4, 3}, {3, 4}}));

  EXPECT_EQ(GridFunctions::GetCellsOnDistance({2, 2}, 2, 5, 5),
            (Cells{{2, 4}, {2, 0}, {1, 3}, {1, 1}, {3, 3}, {3, 1}, {0, 2}, {4, 2}}));
  EXPECT_EQ(GridFunctions::GetCellsOnDistance({0, 0}, 1, 5, 5), (Cells{{0, 1}, {1, 0}}));

  // The four cells at distance 1 come before the eight at distance 2, and both rings are walked in
  // the same direction.
  EXPECT_EQ(GridFunctions::GetCellsInRangeSorted({2, 2}, 2, 5, 5),
            (Cells{{2, 3}, {1, 2}, {2, 1}, {3, 2}, {3, 3}, {2, 4}, {1, 3}, {0, 2}, {1, 1}, {2, 0}, {3, 1}, {4, 2}}));
}

TEST(GridFunctions, ARangeBelowOneIsReported) {
  const LogRecord log;
  EXPECT_TRUE(GridFunctions::GetCellsInRange({2, 2}, 0, 5, 5).empty());
  EXPECT_TRUE(GridFunctions::GetCellsOnDistance({2, 2}, 0, 5, 5).empty());
  EXPECT_THAT(log.lines, testing::ElementsAre("Incorrect range", "Incorrect range"));
  // The sorted form returns an empty list without logging, so the count stays at two.
  EXPECT_TRUE(GridFunctions::GetCellsInRangeSorted({2, 2}, 0, 5, 5).empty());
  EXPECT_EQ(log.lines.size(), 2u);
}

}  // namespace
}  // namespace corvantis
