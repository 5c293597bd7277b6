#pragma once

namespace corvantis {

// Between metres, km/h and world units, by the one scale of the whole game.
class MetricUnits {
 public:
  static float METERS_PER_UNIT;
  // World units in the width of a map tile. Start-up sets it once from the configuration.
  static void SetQuadSize(int quadSize);

  static constexpr float KmhToMs(float kmh) { return kmh * 1000 / 3600; }
  static float M(float m) { return m / METERS_PER_UNIT; }
  static float KmH(float kmh) { return M(KmhToMs(kmh)); }
  static float ToNormalKmH(float v) { return METERS_PER_UNIT * v / 1000 * 3600; }
  // A tile's area in square metres; one factor for the latitude, as the game counts it.
  static float SqMetersTileSize(float lat, int zoom);
};

}  // namespace corvantis
