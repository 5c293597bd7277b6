#pragma once
#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/base/math.h"

namespace engine {
class Mesh;
}

namespace corvantis {

struct DoubleVector3;

// A mesh that any thread can make. It is drawn without normals: the engine shades a surface by the way it faces.
struct PreparedMesh {
  using Points = std::vector<engine::Vector3>;
  using Indices = std::vector<uint32_t>;

  Points verts;  // relative to Translate
  std::vector<engine::Vector2> uvs;
  Indices indices;
  engine::Vector3 Translate;  // where the object that shows it stands
  Points normals;             // of a mesh from CreateFromArrays, one for each vertex

  // With the normals that suit what it is called and made of. Terrain is told where it lies on the globe.
  static PreparedMesh CreateFromArrays(Points verts, std::vector<engine::Vector2> uvs, Indices indices,
                                       std::string_view name, std::string_view materialName,
                                       const DoubleVector3& originECEF, engine::Vector3 translate);
  // As long as the surfaces around a vertex are large; 0 where there are none.
  static Points CalculateNormals(const Points& verts, const Indices& indices);
  // Of length 1. Steep faces hardly count.
  static Points CalculateTerrainNormals(const Points& verts, const Indices& indices, engine::Vector3 ecefUp);
  // Away from the globe's middle.
  static Points CalculateRasterTerrainNormals(const Points& verts, const DoubleVector3& originECEF);

  void AddTriangle(uint32_t a, uint32_t b, uint32_t c) { indices.insert(indices.end(), {a, b, c}); }
  // Of a ribbon: how far its texture runs.
  float Length() const { return uvs.empty() ? 0 : uvs.back().y; }
  // On the main thread.
  std::shared_ptr<engine::Mesh> ToEngineMesh() const;
};

}  // namespace corvantis
