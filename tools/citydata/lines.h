#pragma once
#include <functional>
#include <vector>

#include "citydata/plane.h"

namespace citydata {

// The point of the side from a to b that lies closest.
Point Nearest(Point p, Point a, Point b);
// The mean of the points, by which the game places a shape.
Point Middle(const Path& path);
bool IsClosed(const Path& line);
// The outline of a ring as a line that ends where it begins.
Path Closed(Path ring);

// Leaves out points that deviate no more than they may; the ends stay, and so does a third point of a
// closed line.
Path Thin(const Path& line, const std::function<double(size_t)>& tolerance);
Path Thin(const Path& line, double tolerance);

// The parts of a line that lie in the box, in its direction.
Paths PartsInside(const Path& line, const Box& box);
// What lies in the box, overlapping areas as one.
Paths Cut(const Paths& rings, const Box& box);
Paths Cut(const Paths& rings, const Paths& within);
// Inside an odd number of the rings.
bool IsInside(Point p, const Paths& rings);
long CountInside(const Path& points, const Paths& rings);
double AreaOf(const Paths& rings);  // holes run the other way round
// Joins lines where one ends as another begins, or with `mayTurn` also as another ends.
Paths Chain(Paths lines, bool mayTurn);
// Each outline with its holes.
std::vector<Paths> Pieces(const Paths& rings);

}  // namespace citydata
