/*
 * Thins, clips, joins and splits lines and rings of whole-number points. Open lines are handled
 * point by point: thinning measures distances from Nearest, PartsInside strings together what
 * Crossing finds side by side, and Chain makes longer lines or rings of loose ones. Cut and Pieces
 * leave rings to Clipper under the non-zero rule, so a hole has to run against its outline to stay
 * empty, and AreaOf relies on the same directions.
 */
#include "citydata/lines.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

namespace citydata {
namespace {

// Keeps the point that deviates most for its tolerance and splits there, until no point between
// has a ratio above 1. Adds the end but not the beginning, so that a point where two parts meet
// comes once; the caller puts in the first one.
void ThinPart(const Path& line, const std::function<double(size_t)>& tolerance, size_t from, size_t to, Path& thinned) {
  size_t farthest = from;
  double most = 1;
  for (size_t i = from + 1; i < to; ++i) {
    const double deviation = Distance(line[i], Nearest(line[i], line[from], line[to])) / tolerance(i);
    if (deviation > most) farthest = i, most = deviation;
  }
  if (farthest == from) {
    thinned.push_back(line[to]);
    return;
  }
  ThinPart(line, tolerance, from, farthest, thinned);
  ThinPart(line, tolerance, farthest, to, thinned);
}

// Where a side enters the box and leaves it again, as parts of its length. None where it passes by.
std::optional<std::pair<double, double>> Crossing(Point a, Point b, const Box& box) {
  // The span shrinks with each axis: a side from X 0 to 10 and a box from 2 to 6 give 0.2 and 0.6.
  double enter = 0, leave = 1;
  const auto clip = [&](double from, double way, double low, double high) {
    // A side parallel to these limits would divide by zero.
    if (way == 0) return from >= low && from <= high;
    const std::pair ends = std::minmax({(low - from) / way, (high - from) / way});
    enter = std::max(enter, ends.first), leave = std::min(leave, ends.second);
    return enter < leave;
  };
  if (clip(a.X, b.X - a.X, box.min.X, box.max.X) && clip(a.Y, b.Y - a.Y, box.min.Y, box.max.Y))
    return std::pair(enter, leave);
  return {};
}

}  // namespace

Point Nearest(Point p, Point a, Point b) {
  const double dx = b.X - a.X, dy = b.Y - a.Y;
  const double squared = dx * dx + dy * dy;
  if (squared == 0) return a;
  // Clamped, so that a point beyond an end gets that end and not a spot on the line's extension.
  const double t = std::clamp(((p.X - a.X) * dx + (p.Y - a.Y) * dy) / squared, 0.0, 1.0);
  return {std::llround(a.X + t * dx), std::llround(a.Y + t * dy)};
}

Point Middle(const Path& path) {
  Point sum{0, 0};
  for (const Point& p : path) sum.X += p.X, sum.Y += p.Y;
  const int64_t count = path.size();
  return {sum.X / count, sum.Y / count};
}

bool IsClosed(const Path& line) { return line.front() == line.back(); }

Path Closed(Path ring) {
  ring.push_back(ring.front());
  return ring;
}

Path Thin(const Path& line, const std::function<double(size_t)>& tolerance) {
  if (line.size() < 3) return line;
  Path thinned{line.front()};
  // The ends of a closed line coincide and give no side to measure from, so it is split halfway: 5
  // points at index 2, which therefore stays.
  const size_t middle = IsClosed(line) ? line.size() / 2 : 0;
  if (middle) ThinPart(line, tolerance, 0, middle, thinned);
  ThinPart(line, tolerance, middle, line.size() - 1, thinned);
  return thinned;
}

Path Thin(const Path& line, double tolerance) {
  return Thin(line, [tolerance](size_t) { return tolerance; });
}

Paths PartsInside(const Path& line, const Box& box) {
  Paths parts;
  bool goesOn = false;
  for (size_t i = 1; i < line.size(); ++i) {
    const Point a = line[i - 1], b = line[i];
    const auto crossing = Crossing(a, b, box);
    const auto at = [&](double part) {
      return Point{std::llround(a.X + part * (b.X - a.X)), std::llround(a.Y + part * (b.Y - a.Y))};
    };
    if (crossing && !goesOn) parts.push_back({at(crossing->first)});
    if (crossing) parts.back().push_back(at(crossing->second));
    // A side that leaves at exactly 1 ends in the box, so the next one carries on the same part.
    // Otherwise the next crossing starts a new one.
    goesOn = crossing && crossing->second == 1;
  }
  return parts;
}

Paths Cut(const Paths& rings, const Box& box) { return Cut(rings, Paths{box.Outline()}); }

Paths Cut(const Paths& rings, const Paths& within) {
  ClipperLib::Clipper clipper;
  clipper.AddPaths(rings, ClipperLib::ptSubject, true);
  clipper.AddPaths(within, ClipperLib::ptClip, true);
  Paths cut;
  clipper.Execute(ClipperLib::ctIntersection, cut, ClipperLib::pftNonZero, ClipperLib::pftNonZero);
  return cut;
}

bool IsInside(Point p, const Paths& rings) {
  // PointInPolygon gives -1 on the edge, which counts as inside. A point in a hole lies in two
  // rings and is thus outside.
  return std::ranges::count_if(rings, [&](const Path& ring) { return ClipperLib::PointInPolygon(p, ring) != 0; }) % 2;
}

long CountInside(const Path& points, const Paths& rings) {
  Box box;
  box.Add(rings);
  return std::ranges::count_if(points, [&](Point p) { return box.Contains(p) && IsInside(p, rings); });
}

double AreaOf(const Paths& rings) {
  double size = 0;
  // An outline of 100 and its hole of -20 leave 80.
  for (const Path& ring : rings) size += ClipperLib::Area(ring);
  return std::abs(size);
}

Paths Chain(Paths lines, bool mayTurn) {
  Paths chains;
  const auto extend = [&](Path& chain) {
    for (auto line = lines.begin(); line != lines.end(); ++line) {
      if (mayTurn && (line->back() == chain.back() || line->front() == chain.front())) std::ranges::reverse(*line);
      if (line->front() == chain.back())
        chain.insert(chain.end(), line->begin() + 1, line->end());
      else if (line->back() == chain.front())
        chain.insert(chain.begin(), line->begin(), line->end() - 1);
      else
        continue;
      // Erasing invalidates the iterator, hence the return; the caller then searches from the
      // start again.
      lines.erase(line);
      return true;
    }
    return false;
  };
  while (!lines.empty()) {
    Path& chain = chains.emplace_back(std::move(lines.back()));
    lines.pop_back();
    while (!IsClosed(chain) && extend(chain)) continue;
  }
  return chains;
}

std::vector<Paths> Pieces(const Paths& rings) {
  ClipperLib::Clipper clipper(ClipperLib::ioPreserveCollinear);
  clipper.AddPaths(rings, ClipperLib::ptSubject, true);
  ClipperLib::PolyTree tree;
  clipper.Execute(ClipperLib::ctUnion, tree, ClipperLib::pftNonZero, ClipperLib::pftNonZero);
  std::vector<Paths> pieces;
  for (const ClipperLib::PolyNode* node = tree.GetFirst(); node; node = node->GetNext()) {
    // An island in a hole is an outline again and becomes a piece of its own.
    if (node->IsHole()) continue;
    Paths& piece = pieces.emplace_back(Paths{node->Contour});
    for (const ClipperLib::PolyNode* hole : node->Childs) piece.push_back(hole->Contour);
  }
  return pieces;
}

}  // namespace citydata
