// For developers: colours each cell of the fire grid by one of its values. The key F goes from one to the next.
#pragma once
#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace corvantis {

class CityFire;
class MapCellGrid;

class FireValuesView final : public engine::Component {
 public:
  void Show(CityFire& fire, MapCellGrid& cells);

 private:
  void Update() override;
  void Refresh();

  engine::Ref<CityFire> fire_;
  engine::Ref<MapCellGrid> cells_;
  size_t state_ = 0;  // 0: hidden
  double refreshedAt_ = 0;
};

// From dark green at 0 over yellow and red to white at 1.
engine::Color HeatmapColor(float fraction, float alpha);

}  // namespace corvantis
