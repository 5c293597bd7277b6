// Brings meshes and lines to the graphics card when they are new or changed.
#pragma once
#include "engine/graphics/gl/cardobject.h"
#include "engine/graphics/linemesh.h"
#include "engine/graphics/mesh.h"

namespace engine {

struct CardMesh {
  CardObject array, vertices, indices;
  GLenum indexType = GL_UNSIGNED_INT;
  GLsizei indexCount = 0;
  uint64_t revision = 0;
};

struct CardLines {
  CardObject buffer, texture;
  uint64_t revision = 0;
};

class MeshStore {
 public:
  explicit MeshStore(CardObjects& objects) : objects_(objects) {}

  // Binds its vertex array.
  const CardMesh& Bind(Mesh& mesh);
  // Binds its points to the active texture unit.
  void Bind(LineMesh& lines);

 private:
  void Upload(const Mesh& mesh, CardMesh& card);

  CardObjects& objects_;
};

}  // namespace engine
