// citydata SETTINGS EXTRACT FOLDER: writes the map of one city into the data folder of the game.
#include <chrono>
#include <exception>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <set>

#include "city/records/districtbounds.h"
#include "citydata/city.h"
#include "citydata/drawing.h"
#include "core/geo/geotiling.h"
#include "engine/data/json.h"
#include "engine/files/file.h"
#include "map/data/citydatafile.h"
#include "map/data/mapbundle.h"
#include "map/data/osmroute.h"
#include "map/data/tilefiles.h"

namespace {

namespace fs = std::filesystem;

fs::path TileFile(const fs::path& folder, int64_t column, int64_t row, const std::string& extension) {
  return folder / corvantis::TileFiles::Name(corvantis::GeoTiling::tileForXY(column, row, citydata::ZOOM), extension);
}

// Hundreds of small files that can be made again: no need to wait for the disk.
void WriteFile(const fs::path& file, const std::string& content) {
  fs::create_directories(file.parent_path());
  std::ofstream out;
  out.exceptions(std::ios::failbit | std::ios::badbit);
  out.open(file, std::ios::binary | std::ios::trunc);
  out.write(content.data(), static_cast<std::streamsize>(content.size()));
  out.close();
}

void WriteCity(const fs::path& settingsFile, const fs::path& extractFile, const fs::path& folder) {
  const auto start = std::chrono::steady_clock::now();
  const auto settings = engine::ReadRecord<citydata::CitySettings>(engine::ReadFile(settingsFile));
  const citydata::Extract extract = citydata::ReadExtract(extractFile);
  const citydata::City city(extract, *settings);

  size_t bytes = 0, roads = 0, buildings = 0;
  std::set<int64_t> junctions;
  const auto write = [&](const fs::path& file, const std::string& content) {
    WriteFile(file, content);
    bytes += content.size();
  };
  for (int64_t row = city.tiles.firstRow; row <= city.tiles.lastRow; ++row)
    for (int64_t column = city.tiles.firstColumn; column <= city.tiles.lastColumn; ++column) {
      const auto tile = city.MakeTile(column, row);
      write(TileFile(folder, column, row, "bytes"), corvantis::WriteCityData(*tile));
      roads += tile->highways.size();
      buildings += tile->buildings.size();
      for (const auto& road : tile->highways) junctions.insert({road->source, road->target});
    }
  // The picture goes on around the districts, as far as the extract does and for one tile at least.
  citydata::Box drawn = extract.box;
  drawn.Add(citydata::TileBox(city.tiles.firstColumn - 1, city.tiles.firstRow - 1).min);
  drawn.Add(citydata::TileBox(city.tiles.lastColumn + 1, city.tiles.lastRow + 1).min);
  const citydata::TileRange tiles = citydata::TilesOf(drawn);
  const citydata::Drawing drawing(extract, drawn);
  corvantis::MapBundle bundle;
  for (int64_t row = tiles.firstRow; row <= tiles.lastRow; ++row)
    for (int64_t column = tiles.firstColumn; column <= tiles.lastColumn; ++column)
      bundle[TileFile({}, column, row, "drawing")] = corvantis::WriteTileDrawing(drawing.OfTile(column, row));
  const fs::path bundleFile = folder / "Bundles" / ("graphictiles." + settingsFile.stem().string());
  write(bundleFile, corvantis::WriteMapBundle(bundle));
  write(bundleFile.string() + ".json",
        engine::WriteRecord(corvantis::BundleBbox{tiles.firstColumn, tiles.firstRow, tiles.lastColumn, tiles.lastRow}));
  // Last: a city can be played once this file is there.
  const corvantis::DistrictsData districts = city.MakeDistricts();
  engine::Problems problems;
  write(folder / "DistrictsData" / settingsFile.filename(),
        engine::WriteGraph(districts, engine::JsonLayout::COMPACT, problems));
  if (!problems.empty()) throw std::runtime_error(engine::ToText(problems));
  const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
  std::cout << settings->name << ": " << districts.areas.size() << " districts, " << roads << " roads between "
            << junctions.size() << " junctions, " << buildings << " buildings; " << bytes / 1024 << " KiB in "
            << time.count() << " s\n";
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 4) {
    std::cerr << "usage: citydata SETTINGS EXTRACT FOLDER\n";
    return 2;
  }
  try {
    WriteCity(arguments[1], arguments[2], arguments[3]);
  } catch (const std::exception& failure) {
    std::cerr << "citydata: " << arguments[1] << ": " << failure.what() << '\n';
    return 1;
  }
}
