// Holds the simulations that work on square cells over the city. They live and end with its object.
#pragma once
#include "engine/scene/component.h"

namespace corvantis {

class CityFire;
class CityTileMap;
class SearchGrids;

class GridsParent final : public engine::Component {
 public:
  // Once the map is loaded, with the city fire.
  static GridsParent& Create(CityTileMap& city);

  engine::Ref<SearchGrids> searchGrids;
  engine::Ref<CityFire> cityFire;  // none on a map without data for it
};

}  // namespace corvantis
