#include "citydata/sea.h"

#include <algorithm>
#include <cmath>

#include "citydata/lines.h"

namespace citydata {
namespace {

constexpr int64_t BEYOND_EXTRACT = 3 * TILE_SIZE;  // farther than the picture goes
constexpr double CUT_WIDTH = 2, PROBE_DISTANCE = 20;
constexpr size_t PROBES = 200;         // along each coast
constexpr double MOST_STREETS = 0.01;  // share of all that may begin on water, as on a pier

// The nearest point just outside the box.
Point WayOut(Point p, const Box& box) {
  const Point ways[] = {{box.min.X - 1, p.Y}, {box.max.X + 1, p.Y}, {p.X, box.min.Y - 1}, {p.X, box.max.Y + 1}};
  return box.Contains(p) ? std::ranges::min(ways, {}, [&](Point out) { return Distance(p, out); }) : p;
}

// The box falls apart into pieces that are all land or all sea. Coasts that the extract cuts off are led out of it.
std::vector<Paths> CutAlong(const Paths& coasts, const Box& box) {
  ClipperLib::ClipperOffset offset;
  for (Path coast : coasts) {
    if (!IsClosed(coast))
      coast.insert(coast.begin(), WayOut(coast.front(), box)), coast.push_back(WayOut(coast.back(), box));
    offset.AddPath(coast, ClipperLib::jtSquare, ClipperLib::etOpenSquare);
  }
  Paths cuts, pieces;
  offset.Execute(cuts, CUT_WIDTH);
  ClipperLib::Clipper clipper;
  clipper.AddPath(box.Outline(), ClipperLib::ptSubject, true);
  clipper.AddPaths(cuts, ClipperLib::ptClip, true);
  clipper.Execute(ClipperLib::ctDifference, pieces, ClipperLib::pftNonZero, ClipperLib::pftNonZero);
  return Pieces(pieces);
}

// Points close beside the coasts: to the right with 1, to the left with -1.
Path Probes(const Paths& coasts, int side) {
  Path probes;
  for (const Path& coast : coasts)
    for (size_t i = 1; i < coast.size(); i += 1 + coast.size() / PROBES) {
      const Point a = coast[i - 1], b = coast[i], middle = Middle({a, b});
      const double scale = side * PROBE_DISTANCE / std::max(1.0, Distance(a, b));
      probes.emplace_back(middle.X - std::llround((b.Y - a.Y) * scale), middle.Y + std::llround((b.X - a.X) * scale));
    }
  return probes;
}

// Leads a shore that the extract cuts off around the box. On either way it parts the same land from the same water.
Path ClosedAround(const Box& box, Path shore) {
  const auto sideOf = [&](Point p) { return p.Y < box.min.Y ? 0 : p.X >= box.max.X ? 1 : p.Y >= box.max.Y ? 2 : 3; };
  const Point start = WayOut(shore.front(), box), end = WayOut(shore.back(), box);
  shore.push_back(end);
  for (int side = sideOf(end); side != sideOf(start);) shore.push_back(box.Outline()[side = (side + 1) % 4]);
  shore.push_back(start);
  return shore;
}

}  // namespace

void AddSea(Extract& extract) {
  Paths coasts;
  for (const Way& way : extract.ways)
    if (way.Is("natural", {"coastline"}))
      std::ranges::copy(PartsInside(way.line, extract.box), std::back_inserter(coasts));
  if (coasts.empty()) return;
  coasts = Chain(std::move(coasts), false);
  Box box = extract.box;
  box.Grow(BEYOND_EXTRACT);
  const Path wet = Probes(coasts, 1), dry = Probes(coasts, -1);
  int64_t id = 0;
  for (const Paths& piece : CutAlong(coasts, box))
    if (CountInside(wet, piece) > CountInside(dry, piece))
      extract.areas.push_back({{--id, {{"natural", "water"}}}, piece});
}

void AddCutWater(const CutWater& water, Extract& extract) {
  Box box = extract.box;
  box.Grow(BEYOND_EXTRACT);
  Paths rings;
  for (const Paths& lines : {water.shores, water.islands})
    for (Path& line : Chain(lines, true)) rings.push_back(IsClosed(line) ? std::move(line) : ClosedAround(box, line));
  Path streets;
  for (const Way& way : extract.ways)
    if (way.Has("highway") && !way.IsBridge() && extract.box.Contains(way.line.front()))
      streets.push_back(way.line.front());
  // The shores part the box into land and water; which is which, the streets tell.
  for (const auto part : {ClipperLib::ctDifference, ClipperLib::ctIntersection}) {
    if (part == ClipperLib::ctIntersection && water.shores.empty()) continue;
    ClipperLib::Clipper clipper;
    clipper.AddPath(box.Outline(), ClipperLib::ptSubject, true);
    clipper.AddPaths(rings, ClipperLib::ptClip, true);
    Area area{water, {}};
    clipper.Execute(part, area.rings, ClipperLib::pftEvenOdd, ClipperLib::pftEvenOdd);
    if (CountInside(streets, area.rings) > MOST_STREETS * streets.size()) continue;
    extract.areas.push_back(std::move(area));
    return;
  }
}

}  // namespace citydata
