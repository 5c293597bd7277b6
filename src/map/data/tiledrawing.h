// What the drawn map shows of one tile, cut at its edges and ready for the graphics card.
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace corvantis {

// In the order in which they lie upon each other: draw one of all tiles, then the next.
enum class MapFeature : int32_t {
  // Areas.
  BUILT_UP,
  FIELD,
  GREEN,
  FOREST,
  PITCH,
  WATER,
  BUILDING,
  // Lines.
  BUILDING_EDGE,
  SHORE,
  STREAM,
  RAIL,
  PATH,
  SERVICE,
  RESIDENTIAL,
  TERTIARY,
  SECONDARY,
  PRIMARY,
  MOTORWAY,
};

struct TileDrawing {
  // Points are pairs of x and y, counted from the tile's north-west corner to the east and to the south.
  static constexpr int32_t SIZE = 32768;

  // A feature may come in several parts, so that 16 bits are enough to count its points.
  struct Areas {
    MapFeature feature{};
    std::vector<uint16_t> points;
    std::vector<uint16_t> triangles;  // three points each
  };
  struct Lines {
    MapFeature feature{};
    std::vector<uint16_t> points;
    std::vector<uint16_t> counts;  // of the points in each line
  };
  struct Detail {
    std::vector<std::shared_ptr<Areas>> areas;
    std::vector<std::shared_ptr<Lines>> lines;
  };
  // The course of a street for its name. It may leave the tile.
  struct Name {
    std::string text;
    MapFeature feature{};
    std::vector<int32_t> points;
  };

  Detail far;   // for less than FAR_SCALE pixels a metre
  Detail near;  // everything
  std::vector<std::shared_ptr<Name>> names;

  static constexpr float FAR_SCALE = 0.18f;
};

// Throws std::runtime_error where the bytes are damaged or their parts don't fit together.
std::shared_ptr<TileDrawing> ReadTileDrawing(std::string_view bytes);
std::string WriteTileDrawing(const TileDrawing& drawing);

}  // namespace corvantis
