#include "citydata/sea.h"

#include <algorithm>
#include <cmath>

#include "citydata/lines.h"

namespace citydata {
namespace {

constexpr int64_t BEYOND_EXTRACT = 3 * TILE_SIZE;  // farther than the picture goes
constexpr double CUT_WIDTH = 2, PROBE_DISTANCE = 20;
constexpr size_t PROBES = 200;  // along each coast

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

}  // namespace citydata
