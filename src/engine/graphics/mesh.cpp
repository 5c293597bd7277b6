/*
 * Joins meshes and settles a mesh after its lists were edited. Append only extends the public
 * lists. Changed checks that they fit, computes the bounds and takes a new revision, so it has to
 * be called after the last edit.
 */
#include "engine/graphics/mesh.h"

#include <stdexcept>

#include "engine/graphics/revision.h"

namespace engine {

void Mesh::Append(const Mesh& other, const Matrix4& transform) {
  const size_t first = positions.size();
  if (!other.uv.empty() || !uv.empty()) {
    // Either side may lack coordinates: the gaps are padded before and behind the inserted ones,
    // so that entry i still belongs to position i.
    uv.resize(first);
    uv.insert(uv.end(), other.uv.begin(), other.uv.end());
    uv.resize(first + other.positions.size());
  }
  if (!other.colors.empty() || !colors.empty()) {
    colors.resize(first, ~0u);
    colors.insert(colors.end(), other.colors.begin(), other.colors.end());
    colors.resize(first + other.positions.size(), ~0u);
  }
  positions.reserve(first + other.positions.size());
  for (const Vector3 position : other.positions) positions.push_back(transform.TransformPoint(position));
  indices.reserve(indices.size() + other.indices.size());
  // The other mesh counts from its own first position: behind 4 positions, its 0, 1, 2 become 4,
  // 5, 6.
  for (const uint32_t index : other.indices) indices.push_back(static_cast<uint32_t>(first) + index);
}

void Mesh::Changed() {
  if ((!uv.empty() && uv.size() != positions.size()) || (!colors.empty() && colors.size() != positions.size()))
    throw std::invalid_argument("Mesh: texture coordinates and colours must be as many as positions");
  for (const uint32_t index : indices)
    if (index >= positions.size()) throw std::invalid_argument("Mesh: an index points behind the last position");
  bounds_ = {};
  for (const Vector3 position : positions) bounds_.Add(position);
  revision_ = NewRevision();
}

}  // namespace engine
