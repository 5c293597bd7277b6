/*
 * Cuts rings into triangles with the core tessellation, which works in doubles, and brings the
 * points back to whole units.
 */
#include "citydata/triangles.h"

#include <cmath>

#include "core/math/tessellation.h"

namespace citydata {

Triangles Triangulate(const Paths& rings) {
  using corvantis::Tessellation;
  std::vector<Tessellation::Ring> outlines;
  for (const Path& ring : rings) {
    Tessellation::Ring& outline = outlines.emplace_back();
    for (const Point& p : ring) outline.push_back({static_cast<double>(p.X), static_cast<double>(p.Y)});
  }
  Tessellation cut = Tessellation::Of(outlines, Tessellation::Inside::NONZERO);
  Triangles result{.corners = std::move(cut.corners)};
  // Crossings of sides can fall between whole units, so rounding may shift them by up to half a
  // unit each way.
  for (const auto& [x, y] : cut.points) result.points.emplace_back(std::llround(x), std::llround(y));
  return result;
}

}  // namespace citydata
