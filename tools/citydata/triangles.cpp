#include "citydata/triangles.h"

#include <GL/glu.h>

#include <cmath>
#include <cstdint>
#include <memory>
#include <stdexcept>

namespace citydata {
namespace {

// The tessellator hands back one pointer a corner: the point's number.
void* Pack(size_t index) { return reinterpret_cast<void*>(static_cast<uintptr_t>(index)); }

void AddCorner(void* point, void* result) {
  static_cast<Triangles*>(result)->corners.push_back(static_cast<int>(reinterpret_cast<uintptr_t>(point)));
}

void AddCrossing(const GLdouble at[3], void* [4], const GLfloat[4], void** point, void* result) {
  Path& points = static_cast<Triangles*>(result)->points;
  points.emplace_back(std::llround(at[0]), std::llround(at[1]));
  *point = Pack(points.size() - 1);
}

// Asking for edge flags makes it give single triangles, no strips and fans.
void IgnoreEdge(GLboolean, void*) {}

}  // namespace

Triangles Triangulate(const Paths& rings) {
  Triangles result;
  const std::unique_ptr<GLUtesselator, void (*)(GLUtesselator*)> tessellator(gluNewTess(), gluDeleteTess);
  if (!tessellator) throw std::bad_alloc();
  using Callback = void (*)();
  gluTessCallback(tessellator.get(), GLU_TESS_VERTEX_DATA, reinterpret_cast<Callback>(AddCorner));
  gluTessCallback(tessellator.get(), GLU_TESS_COMBINE_DATA, reinterpret_cast<Callback>(AddCrossing));
  gluTessCallback(tessellator.get(), GLU_TESS_EDGE_FLAG_DATA, reinterpret_cast<Callback>(IgnoreEdge));
  gluTessProperty(tessellator.get(), GLU_TESS_WINDING_RULE, GLU_TESS_WINDING_NONZERO);
  gluTessNormal(tessellator.get(), 0, 0, 1);
  for (const Path& ring : rings) result.points.insert(result.points.end(), ring.begin(), ring.end());
  gluTessBeginPolygon(tessellator.get(), &result);
  size_t index = 0;
  for (const Path& ring : rings) {
    gluTessBeginContour(tessellator.get());
    for (const Point& p : ring) {
      GLdouble at[3] = {static_cast<GLdouble>(p.X), static_cast<GLdouble>(p.Y), 0};
      gluTessVertex(tessellator.get(), at, Pack(index++));
    }
    gluTessEndContour(tessellator.get());
  }
  gluTessEndPolygon(tessellator.get());
  return result;
}

}  // namespace citydata
