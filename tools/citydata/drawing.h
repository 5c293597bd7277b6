#pragma once
#include <vector>

#include "citydata/extract.h"
#include "map/data/tiledrawing.h"

namespace citydata {

// Cuts what the drawn map shows into tiles.
class Drawing {
 public:
  // Nothing outside the box will be asked for. The houses are further ones, with four corners, that touch nothing.
  Drawing(const Extract& extract, const Box& box, const Paths& houses = {});

  corvantis::TileDrawing OfTile(int64_t column, int64_t row) const;

  struct Shape {
    corvantis::MapFeature feature;
    Paths paths;
    Box box;
  };
  struct Name {
    std::string text;
    corvantis::MapFeature feature;
    Path line;
  };

 private:
  struct Detail {
    std::vector<Shape> areas, lines;
  };

  void AddBuilding(const Paths& rings);
  void AddHouse(const Path& house);
  void AddWays(const Extract& extract, double meter);

  Detail near_, far_;
  Paths houses_;  // that lie in one tile each
  std::vector<Name> names_;
};

}  // namespace citydata
