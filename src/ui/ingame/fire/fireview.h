// The city fire on the map: flames, embers and burnt ground while its layer is shown, and water where units spray.
#pragma once
#include <memory>
#include <vector>

#include "core/collections/array2d.h"
#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {
struct Material;
}

namespace corvantis {

class CityFire;
class MapCellGrid;
struct MapGrid;

class FireView final : public engine::Component {
 public:
  static inline float epsilonStopSetMaterial = 0.004f;  // a cell's look that is so close to its aim is there

  void Show(CityFire& fire, const MapGrid& map);

 private:
  struct Shown {
    engine::Vector2Int cell;
    engine::Vector3 look = {};  // flames, embers, ash; on the way to the cell's
  };

  void Update() override;
  void AddCell(engine::Vector2Int cell);
  void ShowWater(engine::Vector2Int cell);
  void Ease(Shown& shown, float share);

  engine::Ref<CityFire> fire_;
  engine::Ref<MapCellGrid> burning_, water_;
  std::shared_ptr<engine::Material> flames_, spray_;  // the first has a pixel for each cell
  std::vector<Shown> shown_;
  Array2D<bool> isShown_;
};

}  // namespace corvantis
