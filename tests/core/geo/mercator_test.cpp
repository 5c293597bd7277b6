/*
 * Checks the Mercator projection in both directions, the size of a tile at each zoom, places
 * written as text and the search for the tile of a place. Tile corners are compared with startX
 * and startY, so the search and those functions must agree on origin and zoom.
 */
#include "core/geo/mercator.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "core/geo/geotiling.h"

namespace corvantis {
namespace {

TEST(MercatorProjection, LeadsToMetresAndBack) {
  for (float lat = -84.5f; lat < 85; lat += 6.5f)
    EXPECT_NEAR(MercatorProjection::metersToLat(MercatorProjection::projLatToMeters(lat)), lat, 2e-4) << lat;
  for (float lon = -180; lon <= 180; lon += 22.5f)
    EXPECT_NEAR(MercatorProjection::metersToLon(MercatorProjection::projLonToMeters(lon)), lon, 1e-4) << lon;
  // The projection grows without bound towards the poles, so latitude has to be limited for 90
  // degrees to end near the edge of the map.
  for (const float side : {1.0f, -1.0f})
    EXPECT_NEAR(MercatorProjection::projLatToMeters(side * 90), side * MercatorProjection::ORIGIN_SHIFT, 200);
}

TEST(MercatorProjection, TilesHalveWithEachZoom) {
  EXPECT_EQ(MercatorProjection::resolution(0), 40075016);
  // 40075016 / 2^14 = 2445.98486328125.
  EXPECT_EQ(MercatorProjection::resolution(14), 2445.98486328125f);
  EXPECT_EQ(MercatorProjection::resolution(18), 152.87405395507812f);
  // The factor is 1 / cos(latitude), and cos(-60) is 0.5.
  EXPECT_NEAR(MercatorProjection::MetersScaler(-60), 2, 1e-5);
}

TEST(MercatorProjection, PlacesAsText) {
  EXPECT_EQ(MercatorProjection::LatLonToString(52.2297f, 21.0122f), "52°13'N 21°0'E");
  // Minutes are cut off, not rounded: 18.4f is slightly below 18.4, so its 23.99998 minutes show
  // as 23.
  EXPECT_EQ(MercatorProjection::LatLonToString(-33.9f, 18.4f), "33°54'S 18°23'E");
  EXPECT_EQ(MercatorProjection::LatLonToString(40.5f, -3.75f), "40°30'N 3°45'W");
  // The letter has to come from the sign of the whole value, as the degrees alone are 0 here.
  EXPECT_EQ(MercatorProjection::LatLonToString(-0.5f, -0.25f), "0°30'S 0°15'W");
  EXPECT_EQ(MercatorProjection::LatLonToString(0, 0), "0°0'N 0°0'E");
}

TEST(GeoTiling, FindsTheTileOfAPlace) {
  struct Case {
    float lat, lon;
    int zoom;
    int64_t tx, ty;
    float tileLat, tileLon;
  };
  // For longitude 10 at zoom 14, (10 + 180) / 360 * 16384 = 8647.1, so tx is 8647. ty counts from
  // the north, yet the tile's own lat has its sign turned: -45.0114 for a place at 45.
  for (const Case& c : {Case{0, 0, 14, 8192, 8192, 0, 0},
                        {45, 10, 14, 8647, 5893, -45.0114f, 9.99757f},
                        {-33.9f, 18.4f, 14, 9029, 9833, 33.8887f, 18.39111f},
                        {50, 170, 0, 0, 0, -85.0511f, -180},
                        // Beyond the map's square its edge rows answer.
                        {90, -180, 14, 0, 0, -85.0511f, -180},
                        {-90, -180, 14, 0, 16383, 85.0492f, -180}}) {
    const GeoTile tile = GeoTiling::tileForLatLon(c.lat, c.lon, c.zoom);
    EXPECT_EQ(tile.tx, c.tx) << c.lat;
    EXPECT_EQ(tile.ty, c.ty) << c.lat;
    EXPECT_NEAR(tile.lat, c.tileLat, 1e-4);
    EXPECT_NEAR(tile.lon, c.tileLon, 1e-4);
    EXPECT_EQ(tile.mx, GeoTiling::startX(c.tx, c.zoom));
    EXPECT_EQ(tile.my, GeoTiling::startY(c.ty, c.zoom));
  }
  EXPECT_EQ(GeoTiling::tileForLatLon(0, 0, 14).ToString(), "tile_tx8192_ty8192_z14");
}

}  // namespace
}  // namespace corvantis
