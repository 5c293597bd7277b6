#include "map/shapes/preparedmesh.h"

#include "engine/graphics/mesh.h"

namespace corvantis {

std::shared_ptr<engine::Mesh> PreparedMesh::ToEngineMesh() const {
  auto mesh = std::make_shared<engine::Mesh>();
  mesh->positions = verts;
  mesh->uv = uvs;
  mesh->indices = indices;
  mesh->Changed();
  return mesh;
}

}  // namespace corvantis
