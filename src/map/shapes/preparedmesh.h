#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/math.h"

namespace engine {
class Mesh;
}

namespace corvantis {

// A mesh that any thread can make. It needs no normals: the engine shades a surface by the way it faces.
struct PreparedMesh {
  std::vector<engine::Vector3> verts;  // relative to Translate
  std::vector<engine::Vector2> uvs;
  std::vector<uint32_t> indices;
  engine::Vector3 Translate;  // where the object that shows it stands

  void AddTriangle(uint32_t a, uint32_t b, uint32_t c) { indices.insert(indices.end(), {a, b, c}); }
  // Of a ribbon: how far its texture runs.
  float Length() const { return uvs.empty() ? 0 : uvs.back().y; }
  // On the main thread.
  std::shared_ptr<engine::Mesh> ToEngineMesh() const;
};

}  // namespace corvantis
