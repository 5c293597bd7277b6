// Square grids laid over the map. Columns are counted eastwards from its west edge, rows southwards from
// its north edge. All sequences hold cells of the grid only.
#pragma once
#include <vector>

#include "engine/base/math.h"

namespace corvantis {

class GridFunctions {
 public:
  // Positions north of the grid give the row of their mirror image.
  static engine::Vector2Int GetCell(engine::Vector3 position, float cellSize);
  // Positions north of the grid give rows below 0.
  static engine::Vector2Int GetCellWithoutBounds(engine::Vector3 position, float cellSize);
  static engine::Vector3 GetCellCenter(engine::Vector2Int cell, float cellSize);
  static bool ValidateCell(engine::Vector2Int cell, int gridSpanW, int gridSpanH);

  // The up to eight neighbours, column by column.
  static std::vector<engine::Vector2Int> GetAdjacentCells(engine::Vector2Int centerCell, int gridSpanW, int gridSpanH);
  // Within this Manhattan distance, without the start: its own column first, then outwards.
  static std::vector<engine::Vector2Int> GetCellsInRange(engine::Vector2Int startingCell, int range, int gridSpanW,
                                                         int gridSpanH);
  // At exactly this Manhattan distance.
  static std::vector<engine::Vector2Int> GetCellsOnDistance(engine::Vector2Int startingCell, int distance,
                                                            int gridSpanW, int gridSpanH);
  // As GetCellsInRange, but ring by ring, each walked around the diamond.
  static std::vector<engine::Vector2Int> GetCellsInRangeSorted(engine::Vector2Int startingCell, int range,
                                                               int gridSpanW, int gridSpanH);
};

}  // namespace corvantis
