/*
 * Turns an extract and its settings into a city that the game can load: tiles of map data, a drawn
 * picture and a description of the districts. Install builds the City and checks its districts in
 * memory, then writes into a folder of its own beside the final one. That folder replaces the old
 * one only when it is complete, and the districts file follows last. SumUp then tells the player
 * what was made and what the map lacks.
 */
#include "citydata/install.h"

#include <fstream>

#include "citydata/city.h"
#include "citydata/drawing.h"
#include "core/geo/geotiling.h"
#include "engine/base/math.h"
#include "engine/data/json.h"
#include "engine/files/file.h"
#include "engine/text/format.h"
#include "map/data/citydatafile.h"
#include "map/data/mapbundle.h"
#include "map/data/tilefiles.h"
#include "map/records/builtincities.h"
#include "map/records/districtbounds.h"

namespace citydata {
namespace {

namespace fs = std::filesystem;

constexpr int LEAST_ROADS = 80;          // of a district that the settings ask for
constexpr int64_t EDGE = TILE_SIZE / 8;  // of the drawn ground, where it fades away
constexpr int ROADS_A_HOUSE = 10;        // with more, the map leaves out most houses

std::string TileName(int64_t column, int64_t row, const char* extension) {
  return corvantis::TileFiles::Name(corvantis::GeoTiling::tileForXY(column, row, ZOOM), extension);
}

// Hundreds of small files that can be made again: no need to wait for the disk.
void WriteQuickly(const fs::path& file, const std::string& content) {
  fs::create_directories(file.parent_path());
  std::ofstream out;
  // Set before opening, so that a failed open, write or close throws and reaches the handler in
  // Install.
  out.exceptions(std::ios::failbit | std::ios::badbit);
  out.open(file, std::ios::binary | std::ios::trunc);
  out.write(content.data(), static_cast<std::streamsize>(content.size()));
  // Closed by hand because the destructor would swallow an error from the last flush, such as a
  // full disk.
  out.close();
}

// The range includes its last row and column. The names carry the tile's place, so the drawings in
// WritePicture, named by the same function, match these files.
void WriteTiles(const City& city, const fs::path& folder) {
  for (int64_t row = city.tiles.firstRow; row <= city.tiles.lastRow; ++row)
    for (int64_t column = city.tiles.firstColumn; column <= city.tiles.lastColumn; ++column)
      WriteQuickly(folder / TileName(column, row, "bytes"), corvantis::WriteCityData(*city.MakeTile(column, row)));
}

// Measures in tiles instead of plane units: a point one and a half TILE_SIZE from zero becomes
// 1.5.
engine::Rect InTiles(const Box& box) {
  const auto tile = [](Point p) {
    return engine::Vector2{static_cast<float>(p.X), static_cast<float>(p.Y)} / float{TILE_SIZE};
  };
  return engine::Rect::FromCorners(tile(box.min), tile(box.max));
}

// The picture goes on around the districts, as far as the extract does and for one tile at least.
void WritePicture(const Extract& extract, const City& city, const fs::path& folder) {
  Box drawn = extract.box;
  // Corners of the tiles diagonally before the first and after the last are enough to bring a ring
  // of neighbours into the range.
  drawn.Add(TileBox(city.tiles.firstColumn - 1, city.tiles.firstRow - 1).min);
  drawn.Add(TileBox(city.tiles.lastColumn + 1, city.tiles.lastRow + 1).min);
  const TileRange tiles = TilesOf(drawn);
  // Widened to whole tiles, so that the drawing covers everything the loop below asks it for.
  drawn = BoxOf(tiles);
  const Drawing drawing(extract, drawn, city.madeUpHouses);
  corvantis::MapBundle bundle;
  for (int64_t row = tiles.firstRow; row <= tiles.lastRow; ++row)
    for (int64_t column = tiles.firstColumn; column <= tiles.lastColumn; ++column)
      bundle[TileName(column, row, "drawing")] = corvantis::WriteTileDrawing(drawing.OfTile(column, row));
  // Two records come from this one box, so the order counts: the settled land is written first,
  // and only then does the box grow by the fading edge and the extract to become the extent.
  Box known = city.SettledLand();
  bundle[corvantis::MAP_SETTLED] = engine::WriteRecord(InTiles(known));
  known.Grow(EDGE);
  known.Add(Path{extract.box.min, extract.box.max});
  bundle[corvantis::MAP_EXTENT] = engine::WriteRecord(InTiles(known));
  WriteQuickly(folder / "Bundles/graphictiles", corvantis::WriteMapBundle(bundle));
  // Names the first and last tile of the bundle, both included, and so must use the same range as
  // the loop above.
  WriteQuickly(
      folder / "Bundles/graphictiles.json",
      engine::WriteRecord(corvantis::BundleBbox{tiles.firstColumn, tiles.firstRow, tiles.lastColumn, tiles.lastRow}));
}

// Towns of one name differ in their place.
std::string PlayersId(const City& city) {
  constexpr const char* HEX = "0123456789abcdef";
  std::string letters;
  // Cuts after 40 bytes, not letters. Bytes beyond ASCII become two hex digits, so names in other
  // scripts don't end up empty, and spaces and signs are dropped: "São Paulo" gives "sc3a3opaulo".
  // A letter cut in half does no harm, as each byte is written alone.
  for (const unsigned char c : city.Settings().name.substr(0, 40))
    if (c >= 128)
      letters.append({HEX[c / 16], HEX[c % 16]});
    else if (std::isalnum(c))
      letters += static_cast<char>(std::tolower(c));
  return engine::Format("{0}{1}_{2}_{3}", corvantis::BuiltinCities::PLAYERS_PREFIX, letters, city.tiles.firstColumn,
                        city.tiles.firstRow);
}

// Refuses districts that are too small or have no bounds. Install calls this before it touches the
// disk, so a refusal leaves an installed city as it was.
std::string TextOf(const corvantis::DistrictsData& districts) {
  for (const auto& district : districts.areas)
    if (district->roads < LEAST_ROADS || district->bounds.empty())
      throw std::runtime_error(
          engine::Format("The district \"{0}\" has only {1} roads. Name it among the suburbs of another one.",
                         district->name, district->roads));
  engine::Problems problems;
  std::string text = engine::WriteGraph(districts, engine::JsonLayout::COMPACT, problems);
  if (!problems.empty()) throw std::runtime_error(engine::ToText(problems));
  return text;
}

// Gives "1 district", but "0 districts" and "2 districts".
std::string Count(size_t number, const std::string& things) {
  return std::to_string(number) + " " + things + (number == 1 ? "" : "s");
}

// The last lines that the player reads.
void SumUp(const City& city, const corvantis::DistrictsData& districts, const Progress& progress) {
  int roads = 0, points = 0;
  for (const auto& district : districts.areas) roads += district->roads, points += district->CareerPoints();
  const CitySettings& settings = city.Settings();
  progress(engine::Format("{0} ({1}): {2} inhabitants, {3} worth {4} career points, {5} roads", settings.name,
                          settings.isoCode, settings.population, Count(districts.areas.size(), "district"), points,
                          roads));
  if (const auto& other = city.standIn)
    progress(engine::Format(other->roads > 0
                                ? "{0} has only {2} connected roads on this map: this is {1} under that name"
                                : "The map doesn't show where {0} lies: this is {1} under that name",
                            settings.name, other->name.empty() ? "the largest town" : other->name, other->roads));
  std::string few;
  // Lists the kinds with no place at all, and houses already when they are few: with 500 roads, 49
  // houses are reported and 50 are not.
  for (const auto& [kind, count] : city.CountPlaces())
    if (count == 0 || (kind == "houses" && count < roads / ROADS_A_HOUSE))
      few += engine::Format(few.empty() ? "{0} {1}" : ", {0} {1}", count, kind);
  if (!few.empty()) progress("The map shows " + few + ": incidents that need such places are rare or left out");
  if (const size_t houses = city.madeUpHouses.size(); houses > 0)
    progress(engine::Format("Houses that the map lacks, made up along its streets: {0}", houses));
  if (city.streetsOutside > 0)
    progress(
        engine::Format("Streets that belong to no district, since they lie beyond water or far from the others: {0}",
                       city.streetsOutside));
  for (const City::CutOff& part : city.cutOff) {
    progress(engine::Format("Left out are {0} roads around {1}, since no road of this extract joins them to the rest",
                            part.roads, part.place));
    // Suggests a town of its own only for a part that is a town and has more roads than
    // ROADS_TO_START_ON.
    progress(
        part.isTown && part.roads > ROADS_TO_START_ON
            ? engine::Format("  A larger extract may have the bridge; --name \"{0}\" makes a town of them", part.place)
            : "  A larger extract may have the bridge");
  }
  for (const City::FarDistrict& far : city.FarDistricts())
    progress(
        engine::Format("Some squads drive {0:0} km to {1} and come too late. A larger extract may have a shorter road",
                       far.kilometers, far.name));
  if (city.lacksNames) progress("Most streets have no name on the map: many addresses are only numbers");
  // FillInCountry sets otherCountry when it had to go by the nearest time zones, so this line
  // shows up for a guess.
  if (!settings.otherCountry.empty())
    progress(engine::Format("Taken to be in {0}; --country {1} changes it", settings.country, settings.otherCountry));
}

// New files are their owner's alone, but all users of the machine play in the same cities.
void LetAllRead(const fs::path& file) {
  // Adds to the rights that the file has instead of replacing them, so its owner can still write.
  fs::permissions(file, fs::perms::group_read | fs::perms::others_read, fs::perm_options::add);
}

}  // namespace

// Returns the id under which the city was stored, made from its name and place if none was given.
// Errors in the settings or districts pass through as they are, while those from writing are
// wrapped in a message about the disk.
std::string Install(const Extract& extract, const CitySettings& settings, const fs::path& cities, std::string id,
                    const Progress& progress) {
  progress("Finding roads, places and districts");
  const City city(extract, settings);
  if (id.empty()) id = PlayersId(city);
  const corvantis::DistrictsData districts = city.MakeDistricts(id);
  const std::string text = TextOf(districts);

  // Lies in the same folder as the final one, so the rename below stays within one file system and
  // needn't copy.
  const fs::path fresh = cities / (id + ".new");
  try {
    // An earlier run that was cut off may have left files here, which would otherwise end up in
    // the new city.
    fs::remove_all(fresh);
    progress("Cutting the map into tiles");
    WriteTiles(city, fresh);
    progress("Drawing the map");
    WritePicture(extract, city, fresh);
    // Done before the rename, so that the folder's files can be read by all from the moment it
    // appears under its final name.
    for (const auto& entry : fs::recursive_directory_iterator(fresh))
      if (entry.is_regular_file()) LetAllRead(entry);
    // Up to here a failure leaves an installed city of this id untouched. The old folder has to go
    // first, since a rename can't replace a folder that holds files.
    fs::remove_all(cities / id);
    fs::rename(fresh, cities / id);
    // Last: a city can be played once this file is there.
    const fs::path file = cities / "DistrictsData" / (id + ".json");
    engine::WriteFile(file, text);
    LetAllRead(file);
  } catch (const std::exception& failure) {
    // With an error code the clean-up doesn't throw over a file that it can't remove, which would
    // hide the failure that led here.
    std::error_code gone;
    fs::remove_all(fresh, gone);
    throw std::runtime_error(std::string("The city can't be written. Is the disk full? (") + failure.what() + ")");
  }
  // Only after everything is in place, so the player never reads a summary of a city that failed
  // to install.
  SumUp(city, districts, progress);
  return id;
}

}  // namespace citydata
