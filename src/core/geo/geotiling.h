// The map cut into tiles: 2^zoom columns counted from the west edge, as many rows from the north edge.
#pragma once
#include <cstdint>
#include <string>

namespace corvantis {

// Rows grow to the south, so `my` and `lat` are the north edge's northing and latitude with the sign flipped.
struct GeoTile {
  int64_t tx = 0, ty = 0;
  float mx = 0, my = 0;
  float lat = 0, lon = 0;
  int zoom = 0;

  // Names the tile in every cache: "tile_tx8192_ty8192_z14".
  std::string ToString() const;
};

class GeoTiling {
 public:
  // Latitudes beyond the map's square count as its edge.
  static int64_t lat2tile(float lat, int z);
  static float startX(int64_t tx, int z);
  static float startLon(int64_t tx, int z);
  static float startY(int64_t ty, int z);    // flipped, as in GeoTile
  static float startLat(int64_t ty, int z);  // flipped, as in GeoTile
  static GeoTile tileForLatLon(float lat, float lon, int zoomLevel);
  static GeoTile tileForXY(int64_t x, int64_t y, int zoomLevel);
};

}  // namespace corvantis
