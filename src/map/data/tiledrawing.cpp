/*
 * Turns a tile's drawing into bytes and back. The Visit templates tie each field to its key in one
 * place for both directions. Reading then checks the finished object as a whole, so a caller gets
 * either a consistent drawing or an exception.
 */
#include "map/data/tiledrawing.h"

#include <algorithm>
#include <numeric>

#include "map/data/msgpackkeys.h"

namespace corvantis {

template <class Keys>
void VisitFeature(Keys& keys, MapFeature& feature) {
  // The enum travels as a plain number, copied out before and back after, so that the same lines
  // serve reading and writing. The cast takes any number; Check tests the range later.
  int32_t number = static_cast<int32_t>(feature);
  keys("f", number);
  feature = static_cast<MapFeature>(number);
}

template <class Keys>
void Visit(Keys& keys, TileDrawing::Areas& areas) {
  VisitFeature(keys, areas.feature);
  keys("p", areas.points)("t", areas.triangles);
}

template <class Keys>
void Visit(Keys& keys, TileDrawing::Lines& lines) {
  VisitFeature(keys, lines.feature);
  keys("p", lines.points)("c", lines.counts);
}

template <class Keys>
void Visit(Keys& keys, TileDrawing::Name& name) {
  VisitFeature(keys, name.feature);
  keys("t", name.text)("p", name.points);
}

template <class Keys>
void Visit(Keys& keys, TileDrawing& drawing) {
  keys("fa", drawing.far.areas)("fl", drawing.far.lines);
  keys("na", drawing.near.areas)("nl", drawing.near.lines)("n", drawing.names);
}

namespace {

void Require(bool holds) {
  if (!holds) throw std::runtime_error("map drawing: parts that don't fit together");
}

// Relies on BUILT_UP and MOTORWAY being the first and last of the enum.
void Check(MapFeature feature) { Require(feature >= MapFeature::BUILT_UP && feature <= MapFeature::MOTORWAY); }

void Check(const TileDrawing::Detail& detail) {
  for (const auto& areas : detail.areas) {
    Require(areas != nullptr);
    Check(areas->feature);
    Require(areas->points.size() % 2 == 0 && areas->triangles.size() % 3 == 0);
    // Corner 3 uses numbers 6 and 7, so it needs at least 8. As the size is even, testing the
    // first of the two is enough.
    for (const size_t corner : areas->triangles) Require(2 * corner < areas->points.size());
  }
  for (const auto& lines : detail.lines) {
    Require(lines != nullptr);
    Check(lines->feature);
    // Counts of 2 and 3 need exactly 10 numbers. The sum starts as size_t so that it isn't cut to
    // 16 bits.
    Require(2 * std::accumulate(lines->counts.begin(), lines->counts.end(), size_t{0}) == lines->points.size());
  }
}

}  // namespace

std::shared_ptr<TileDrawing> ReadTileDrawing(std::string_view bytes) {
  auto drawing = ReadKeys<TileDrawing>(bytes);
  Check(drawing->far);
  Check(drawing->near);
  for (const auto& name : drawing->names) {
    Require(name && name->points.size() % 2 == 0);
    Check(name->feature);
  }
  return drawing;
}

std::string WriteTileDrawing(const TileDrawing& drawing) { return WriteKeys(drawing); }

}  // namespace corvantis
