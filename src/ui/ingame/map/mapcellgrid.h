// Coloured squares on the ground, with a label where one is wanted. Only the cells that were set cost anything, and
// they are drawn as one mesh. Cell (0, 0) is the map's north-west corner.
#pragma once
#include <map>
#include <string>
#include <utility>

#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {
class MeshView;
class TextView;
}  // namespace engine

namespace corvantis {

struct MapGrid;

class MapCellGrid final : public engine::Component {
 public:
  // On an object of its own, whose activity shows and hides it. `spacing` is the gap between cells, in world units.
  static MapCellGrid& Create(std::string name, const MapGrid& map, int cellsPerTile, float spacing = 0);

  // Cells outside the map are ignored.
  void Colorize(engine::Vector2Int cell, engine::Color color);
  void Label(engine::Vector2Int cell, std::string text);  // empty: none
  void Remove(engine::Vector2Int cell);
  void Clear();

  float CellSize() const { return cellSize_; }
  // To give it a material or an order. Each cell has the texture coordinates 0 to 1, with north at the top.
  engine::MeshView& View() const { return *view_; }

 private:
  using Key = std::pair<int, int>;

  void LateUpdate() override;
  engine::TextView& CreateLabel(engine::Vector2Int cell);

  int width_ = 0, height_ = 0;
  float cellSize_ = 1, spacing_ = 0;
  std::map<Key, uint32_t> colors_;
  std::map<Key, engine::Ref<engine::TextView>> labels_;
  engine::Ref<engine::MeshView> view_;
  bool changed_ = false;
};

}  // namespace corvantis
