/*
 * Checks that tile drawings survive being written and read, and that broken ones are refused.
 * MakeDrawing builds a small sound drawing with an area, lines and a name. The tests write it
 * unchanged, with one part damaged or cut short, and pass the bytes to the reader.
 */
#include "map/data/tiledrawing.h"

#include <gtest/gtest.h>

#include <functional>

using namespace corvantis;

namespace {

TileDrawing MakeDrawing() {
  TileDrawing drawing;
  auto lake = drawing.near.areas.emplace_back(std::make_shared<TileDrawing::Areas>());
  lake->feature = MapFeature::WATER;
  // Three points as pairs of x and y in one flat list. Triangles count points, not numbers, so 2
  // is the last valid corner.
  lake->points = {0, 0, TileDrawing::SIZE, 0, 5, 40000};
  lake->triangles = {0, 1, 2};
  auto roads = drawing.far.lines.emplace_back(std::make_shared<TileDrawing::Lines>());
  roads->feature = MapFeature::PRIMARY;
  roads->points = {0, 1, 2, 3, 4, 5, 6, 7};
  // Two lines of two points each, which uses up all eight numbers above.
  roads->counts = {2, 2};
  auto name = drawing.names.emplace_back(std::make_shared<TileDrawing::Name>());
  name->text = "Ringstraße";
  // Neither signed nor unsigned 16 bits could hold both -5 and 70000.
  name->points = {-5, 3, 70000, 8};
  return drawing;
}

}  // namespace

TEST(TileDrawing, KeepsEverything) {
  const std::string bytes = WriteTileDrawing(MakeDrawing());
  const auto read = ReadTileDrawing(bytes);
  EXPECT_EQ(read->near.areas[0]->feature, MapFeature::WATER);
  EXPECT_EQ(read->near.areas[0]->points[2], TileDrawing::SIZE);
  EXPECT_EQ(read->names[0]->points, (std::vector<int32_t>{-5, 3, 70000, 8}));
  EXPECT_EQ(WriteTileDrawing(*read), bytes);
}

TEST(TileDrawing, RefusesPartsThatDontFit) {
  const std::vector<std::pair<const char*, std::function<void(TileDrawing&)>>> cases{
      {"a corner outside", [](TileDrawing& d) { d.near.areas[0]->triangles[2] = 3; }},
      {"half a triangle", [](TileDrawing& d) { d.near.areas[0]->triangles.pop_back(); }},
      {"half a point", [](TileDrawing& d) { d.near.areas[0]->points.push_back(1); }},
      {"a line too long", [](TileDrawing& d) { d.far.lines[0]->counts[0] = 9; }},
      {"an unknown feature", [](TileDrawing& d) { d.far.lines[0]->feature = static_cast<MapFeature>(99); }},
      {"a name in half a place", [](TileDrawing& d) { d.names[0]->points.pop_back(); }},
  };
  for (const auto& [what, damage] : cases) {
    // Starts from a fresh drawing each time, so that a case can't pass because of the damage done
    // by an earlier one.
    TileDrawing drawing = MakeDrawing();
    damage(drawing);
    EXPECT_THROW(ReadTileDrawing(WriteTileDrawing(drawing)), std::runtime_error) << what;
  }
  const std::string whole = WriteTileDrawing(MakeDrawing());
  for (size_t size = 0; size < whole.size(); ++size)
    EXPECT_THROW(ReadTileDrawing(whole.substr(0, size)), std::runtime_error) << size << " bytes";
}
