// Shows the cells that are still to be searched: those of all searches while their map layer is on, else only those of
// the search that was clicked last.
#pragma once
#include <vector>

#include "core/update/scenesingleton.h"
#include "engine/base/math.h"

namespace engine {
class LineView;
}

namespace corvantis {

class MapCellGrid;
class SearchGrids;
struct MapGrid;

class SearchAreas final : public SceneSingleton<SearchAreas> {
 public:
  void Show(SearchGrids& grids, const MapGrid& map);

 private:
  struct ShownCell {
    engine::Vector2Int cell;
    const char* color;
    bool operator==(const ShownCell&) const = default;
  };
  void Update() override;
  std::vector<ShownCell> CellsToShow() const;
  void Draw();

  engine::Ref<SearchGrids> grids_;
  engine::Ref<MapCellGrid> squares_;
  engine::Ref<engine::LineView> outlines_;
  std::vector<ShownCell> shown_;
};

}  // namespace corvantis
