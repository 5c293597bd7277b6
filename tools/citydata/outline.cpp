#include "citydata/outline.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "citydata/lines.h"

namespace citydata {
namespace {

// What the extract covers, and the land around it on which streets lie close together.
Paths SettledLand(const Extract& extract) {
  const double meter = 1 / GroundMeters(extract.box.min);
  Paths land = AroundStreets(extract, 180 * meter);
  land.push_back(extract.box.Outline());
  // Shrinking it first loses the land along single roads.
  for (const double meters : {-240, 240}) {
    ClipperLib::ClipperOffset offset(2, 8 * meter);
    offset.AddPaths(land, ClipperLib::jtRound, ClipperLib::etClosedPolygon);
    offset.Execute(land, meters * meter);
  }
  return land;
}

}  // namespace

Path FindOutline(const Extract& extract, int64_t boundary) {
  const auto smaller = [](const Path& a, const Path& b) {
    return std::abs(ClipperLib::Area(a)) < std::abs(ClipperLib::Area(b));
  };
  const Path whole = extract.OutlineOf(boundary);
  Paths parts = Cut({whole}, extract.box);
  if (parts.empty()) throw std::runtime_error("the boundary " + std::to_string(boundary) + " is not in the extract");
  const Path inside = *std::max_element(parts.begin(), parts.end(), smaller);
  if (2 * std::abs(ClipperLib::Area(inside)) > std::abs(ClipperLib::Area(whole))) return inside;
  // Where much is missing, the city ends where its streets do, and not at the straight sides of the extract.
  ClipperLib::Clipper clipper;
  clipper.AddPath(whole, ClipperLib::ptSubject, true);
  clipper.AddPaths(SettledLand(extract), ClipperLib::ptClip, true);
  clipper.Execute(ClipperLib::ctIntersection, parts, ClipperLib::pftNonZero, ClipperLib::pftNonZero);
  return *std::max_element(parts.begin(), parts.end(), smaller);
}

}  // namespace citydata
