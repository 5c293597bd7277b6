// Spherical Web Mercator: between degrees and metres, north and east positive.
#pragma once
#include <cstdint>
#include <string>

namespace corvantis {

class MercatorProjection {
 public:
  static constexpr float ORIGIN_SHIFT = 20037508;  // the easting of longitude 180
  static constexpr float MAX_LATITUDE = 85.0511f;  // where the map's square ends

  static float degToRad(float a);
  static float projLatToMeters(float lat);
  static float projLonToMeters(float lon);
  static float metersToLat(float my);
  static float metersToLon(float mx);
  // Metres in the width of a tile.
  static constexpr float resolution(int zoom) {
    constexpr float WORLD = 40075016;
    return WORLD / static_cast<float>(uint64_t{1} << zoom);
  }
  // How much the projection stretches lengths at this latitude.
  static float MetersScaler(float lat);
  // "52°13'N 21°0'E"
  static std::string LatLonToString(float lat, float lon);
};

}  // namespace corvantis
