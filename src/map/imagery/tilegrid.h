// The ground of the city: a tile of imagery for each one of the map, and a ring of them around it that fades away.
// The object stands at the north-west corner of the playable area, not turned.
#pragma once
#include <cstdint>
#include <optional>
#include <stop_token>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "engine/scene/component.h"
#include "map/data/mapbundle.h"
#include "map/imagery/tilestyle.h"

namespace corvantis {

class CityTileMaterial;
struct Street;

class TileGrid final : public engine::Component {
 public:
  static constexpr int BORDER_WIDTH = 1;

  // Set these, then call UpdateGrid.
  int64_t startTx = 0, startTy = 0;  // the top left playable tile
  std::string city;
  int w = 0, h = 0;
  int zoom = 14;
  float quadSize = 4;
  TileStyle tileStyle = TileStyle::Corvantis;
  bool namesStreets = true;

  // Lays the tiles out, over the next frames. Stopped before that, the grid is never complete.
  void UpdateGrid(std::stop_token stop = {});

  // Every tile shows its picture, or a plain one where none could be had.
  bool GridComplete() const { return complete_; }
  int TotalGraphicsTiles() const { return static_cast<int>(allTiles_.size()); }
  int CurrentGraphicTiles() const;  // still waiting
  // Column by column from the west, each from the north, the ring included.
  const std::vector<engine::Ref<CityTileMaterial>>& AllTiles() const { return allTiles_; }
  // Where the map has data, in x and z of the object; once complete. Empty if nobody knows.
  const engine::Rect& KnownGround() const { return knownGround_; }

 private:
  engine::Routine UpdateRoutine(std::stop_token stop);
  std::vector<Street> Streets() const;
  void HideWhatIsUnknown(const MapBundle& bundle);
  // In x and z of the object.
  std::optional<engine::Rect> ReadArea(const MapBundle& bundle, const char* name) const;

  std::vector<engine::Ref<CityTileMaterial>> allTiles_, cityTiles_;
  engine::Rect knownGround_;
  bool complete_ = false;
};

}  // namespace corvantis
