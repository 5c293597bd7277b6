/*
 * Turns lists of places into points with distance, width and colour, framed by a neighbour at both
 * ends, and takes a new revision when the content is replaced or extended.
 */
#include "engine/graphics/linemesh.h"

#include <algorithm>

#include "engine/graphics/drawlist.h"
#include "engine/graphics/revision.h"

namespace engine {

void LineMesh::Add(std::span<const Vector3> points, LineWidth width, const Color& color, bool closed) {
  std::vector<Vector3> line;
  line.reserve(points.size() + 1);
  for (const Vector3 point : points)
    if (line.empty() || point != line.back()) line.push_back(point);
  if (closed && line.size() > 2 && line.front() != line.back()) line.push_back(line.front());
  if (line.size() < 2) return;

  const uint32_t packed = DrawList::Pack(color);
  float along = 0, loop = 0;
  // Summed up beforehand because the points store the whole length; open lines keep 0. A closed
  // square of side 1 gives loop 4, 4 segments and 5 + 2 points.
  for (size_t i = 1; closed && i < line.size(); ++i) loop += Distance(line[i - 1], line[i]);
  auto add = [&](Vector3 point, float pixels) { points_.push_back({point, along, width.units, pixels, packed, loop}); };
  // The neighbours at both ends shape the corner where a line closes; an open one ends in itself.
  add(closed ? line[line.size() - 2] : line.front(), -1);
  for (size_t i = 0; i < line.size(); ++i) {
    if (i > 0) along += Distance(line[i - 1], line[i]);
    // Never below 0, since -1 marks the neighbours.
    add(line[i], std::max(width.pixels, 0.0f));
    bounds_.Add(line[i]);
  }
  add(closed ? line[1] : line.back(), -1);
  segments_ += line.size() - 1;
  revision_ = NewRevision();
}

void LineMesh::Clear() {
  points_.clear();
  segments_ = 0;
  bounds_ = {};
  revision_ = NewRevision();
}

}  // namespace engine
