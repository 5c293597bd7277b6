#pragma once
#include <optional>
#include <string>
#include <vector>

#include "devtools/ondemand.h"
#include "engine/base/chance.h"

namespace corvantis {

class MapCellGrid;

// The cells of the city fire over the map. Those in view are labelled once the camera is close enough to read them.
class FireDebugGrid final : public OnDemand<FireDebugGrid> {
 public:
  enum class Labels { NUMBERS, REACHABLE };

  // The cell's column and row on the whole globe, as events name their places.
  static engine::Vector2Int NumbersOf(engine::Vector2Int cell);
  // Shows it with these labels; hides it where it has them already.
  void Toggle(Labels labels);

 private:
  void Update() override;
  void ColorCells();
  std::string LabelOf(engine::Vector2Int cell) const;
  // Each walk over the cells that a fire can reach gets a colour of its own.
  void PaintWalk(const std::vector<engine::Vector2Int>& cells);

  Labels labels_ = Labels::NUMBERS;
  engine::Ref<MapCellGrid> grid_;
  std::vector<engine::Vector2Int> labelled_;
  engine::SeededRandom colors_{10};  // its first ones stand out
};

}  // namespace corvantis
