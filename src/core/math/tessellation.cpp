/*
 * Cuts rings into triangles with the GLU tessellator. The points of all rings are stored first,
 * then fed in under their numbers; the callbacks append triangle corners, and points where sides
 * cross, to the same result. The result travels through GLU as the polygon's data pointer, so it
 * must stay in place until the polygon is ended.
 */
#include "core/math/tessellation.h"

#include <GL/glu.h>

#include <cstdint>
#include <memory>

namespace corvantis {
namespace {

// The tessellator hands back one pointer a corner: the point's number.
void* Pack(size_t index) { return reinterpret_cast<void*>(static_cast<uintptr_t>(index)); }

// Without strips and fans, each three calls in a row make up one triangle.
void AddCorner(void* point, void* result) {
  static_cast<Tessellation*>(result)->corners.push_back(static_cast<int>(reinterpret_cast<uintptr_t>(point)));
}

void AddCrossing(const GLdouble at[3], void* [4], const GLfloat[4], void** point, void* result) {
  Tessellation::Ring& points = static_cast<Tessellation*>(result)->points;
  // The crossing gets the next free number: after two rings of four points, numbered 0 to 7, the
  // first one is 8. Its z is dropped, since the input lies at 0.
  points.push_back({at[0], at[1]});
  *point = Pack(points.size() - 1);
}

// Asking for edge flags makes it give single triangles, no strips and fans.
void IgnoreEdge(GLboolean, void*) {}

auto NewTessellator(Tessellation::Inside inside) {
  std::unique_ptr<GLUtesselator, void (*)(GLUtesselator*)> tessellator(gluNewTess(), gluDeleteTess);
  // gluNewTess reports a lack of memory by returning null.
  if (!tessellator) throw std::bad_alloc();
  using Callback = void (*)();
  gluTessCallback(tessellator.get(), GLU_TESS_VERTEX_DATA, reinterpret_cast<Callback>(AddCorner));
  gluTessCallback(tessellator.get(), GLU_TESS_COMBINE_DATA, reinterpret_cast<Callback>(AddCrossing));
  gluTessCallback(tessellator.get(), GLU_TESS_EDGE_FLAG_DATA, reinterpret_cast<Callback>(IgnoreEdge));
  gluTessProperty(tessellator.get(), GLU_TESS_WINDING_RULE,
                  inside == Tessellation::Inside::ODD ? GLU_TESS_WINDING_ODD : GLU_TESS_WINDING_NONZERO);
  // Fixes the side from which the triangles run counterclockwise. Without it GLU works out a
  // normal from the points.
  gluTessNormal(tessellator.get(), 0, 0, 1);
  return tessellator;
}

}  // namespace

Tessellation Tessellation::Of(const std::vector<Ring>& rings, Inside inside) {
  Tessellation result;
  // Has to be complete before tessellation starts, or crossings would take numbers that belong to
  // ring points.
  for (const Ring& ring : rings) result.points.insert(result.points.end(), ring.begin(), ring.end());
  const auto tessellator = NewTessellator(inside);
  gluTessBeginPolygon(tessellator.get(), &result);
  // Counts on across rings, in the same order as the points were copied.
  size_t index = 0;
  for (const Ring& ring : rings) {
    gluTessBeginContour(tessellator.get());
    for (const auto& [x, y] : ring) {
      GLdouble at[3] = {x, y, 0};
      gluTessVertex(tessellator.get(), at, Pack(index++));
    }
    gluTessEndContour(tessellator.get());
  }
  gluTessEndPolygon(tessellator.get());
  return result;
}

}  // namespace corvantis
