// All map data of a city that the game ships with.
#pragma once
#include <filesystem>
#include <memory>
#include <string>

#include "core/geo/geotiling.h"
#include "core/geo/mercator.h"
#include "engine/data/json.h"
#include "engine/files/file.h"
#include "flow/districtbounds.h"
#include "flow/districtsdata.h"
#include "map/data/citydatafile.h"
#include "map/data/citydataparser.h"
#include "map/data/osmpolygon.h"
#include "map/data/tiledrawing.h"

struct BuiltinCity {
  std::shared_ptr<corvantis::DistrictsData> districts;
  std::shared_ptr<corvantis::CityData> data;
  std::vector<std::shared_ptr<corvantis::TileDrawing>> drawings;

  explicit BuiltinCity(const std::string& name) {
    using namespace corvantis;
    const std::filesystem::path folder = std::filesystem::path(DATA_FOLDER) / "BuiltinMaps";
    districts = engine::ReadRecord<DistrictsData>(engine::ReadFile(folder / "DistrictsData" / (name + ".json")));
    const auto tileAt = [](float x, float y) {
      return GeoTiling::tileForLatLon(MercatorProjection::metersToLat(y), MercatorProjection::metersToLon(x), 14);
    };
    const Bbox& box = districts->bbox;
    const GeoTile first = tileAt(box.xMin, box.yMax), last = tileAt(box.xMax, box.yMin);
    CityDataParser::Tiles tiles;
    for (int64_t y = first.ty; y <= last.ty; ++y)
      for (int64_t x = first.tx; x <= last.tx; ++x) {
        const std::string tile = GeoTiling::tileForXY(x, y, 14).ToString() + "_v1.0.";
        drawings.push_back(ReadTileDrawing(engine::ReadFile(folder / (tile + "drawing"))));
        tiles.push_back(ReadCityData(engine::ReadFile(folder / (tile + "bytes"))));
        tiles.back()->localX = static_cast<int32_t>(x - first.tx);
        tiles.back()->localY = static_cast<int32_t>(y - first.ty);
      }
    data = CityDataParser::merge(tiles);
  }
};
