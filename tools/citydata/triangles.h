#pragma once
#include <vector>

#include "citydata/plane.h"

namespace citydata {

struct Triangles {
  Path points;               // of the rings, one after the other; crossings of their sides come last
  std::vector<int> corners;  // three points each
};

// Whatever the rings wind around, holes running the other way.
Triangles Triangulate(const Paths& rings);

}  // namespace citydata
