// Triangles in space. Fill the lists, then call Changed; the renderer fetches them when it next draws the mesh.
#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/math.h"

namespace engine {

struct CardMesh;

class Mesh {
 public:
  std::vector<Vector3> positions;
  std::vector<Vector2> uv;       // one for each position, or none
  std::vector<uint32_t> colors;  // the same, as DrawList::Pack gives them; none: white
  std::vector<uint32_t> indices;

  Mesh() = default;
  Mesh(const Mesh&) = delete;
  Mesh& operator=(const Mesh&) = delete;

  // Adds a copy of another mesh: many small ones that never move draw faster as one.
  void Append(const Mesh& other, const Matrix4& transform = {});
  // Throws std::invalid_argument when the lists don't fit together.
  void Changed();
  const Bounds& GetBounds() const { return bounds_; }
  uint64_t Revision() const { return revision_; }

 private:
  friend class MeshStore;
  Bounds bounds_;
  uint64_t revision_ = 0;
  std::shared_ptr<CardMesh> card_;
};

}  // namespace engine
