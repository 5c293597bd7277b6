/*
 * Keeps copies of meshes and lines in the card's buffers. Each copy hangs on its mesh, in card_,
 * with the revision it was made from. Bind makes the copy where there is none from this store's
 * CardObjects, fills it when the revisions differ and leaves it bound. Meshes go through a vertex
 * array, lines through a buffer texture that the line shader reads.
 */
#include "engine/graphics/gl/meshstore.h"

namespace engine {
namespace {

struct Vertex {
  Vector3 position;
  Vector2 uv;
  uint32_t color;
};

template <typename T>
void Fill(GLenum target, const std::vector<T>& data, bool isChanging) {
  glBufferData(target, static_cast<GLsizeiptr>(data.size() * sizeof(T)), data.data(),
               isChanging ? GL_DYNAMIC_DRAW : GL_STATIC_DRAW);
}

// Bytes are scaled so that 255 arrives as 1.0. The attribute also remembers the buffer now bound
// to GL_ARRAY_BUFFER, so that must be bound first.
void Attribute(GLuint index, GLint count, GLenum type, size_t offset) {
  glEnableVertexAttribArray(index);
  glVertexAttribPointer(index, count, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                        reinterpret_cast<const void*>(offset));
}

}  // namespace

const CardMesh& MeshStore::Bind(Mesh& mesh) {
  if (!mesh.card_ || !objects_.Made(mesh.card_->array)) {
    mesh.card_ = std::make_shared<CardMesh>();
    CardMesh& card = *mesh.card_;
    card.array = objects_.Create(CardKind::VERTEX_ARRAY);
    card.vertices = objects_.Create(CardKind::BUFFER);
    card.indices = objects_.Create(CardKind::BUFFER);
    glBindVertexArray(card.array.Name());
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, card.indices.Name());
    glBindBuffer(GL_ARRAY_BUFFER, card.vertices.Name());
    Attribute(0, 3, GL_FLOAT, offsetof(Vertex, position));
    Attribute(1, 2, GL_FLOAT, offsetof(Vertex, uv));
    Attribute(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
  }
  CardMesh& card = *mesh.card_;
  glBindVertexArray(card.array.Name());
  // Upload fills the index buffer without binding it and relies on the vertex array bound just
  // above.
  if (card.revision != mesh.revision_) Upload(mesh, card);
  return card;
}

void MeshStore::Upload(const Mesh& mesh, CardMesh& card) {
  // uv and colors must be empty or as long as positions. Without them, uv are zero and colours
  // opaque white.
  std::vector<Vertex> vertices(mesh.positions.size());
  for (size_t i = 0; i < vertices.size(); ++i)
    vertices[i] = {mesh.positions[i], mesh.uv.empty() ? Vector2{} : mesh.uv[i],
                   mesh.colors.empty() ? ~0u : mesh.colors[i]};
  const bool isChanging = card.revision != 0;
  glBindBuffer(GL_ARRAY_BUFFER, card.vertices.Name());
  Fill(GL_ARRAY_BUFFER, vertices, isChanging);

  // 65536 vertices have indices up to 65535, the most that 16 bits hold.
  const bool isSmall = vertices.size() <= 0x10000;
  if (isSmall)
    Fill(GL_ELEMENT_ARRAY_BUFFER, std::vector<uint16_t>(mesh.indices.begin(), mesh.indices.end()), isChanging);
  else
    Fill(GL_ELEMENT_ARRAY_BUFFER, mesh.indices, isChanging);
  card.indexType = isSmall ? GL_UNSIGNED_SHORT : GL_UNSIGNED_INT;
  card.indexCount = static_cast<GLsizei>(mesh.indices.size());
  card.revision = mesh.revision_;
}

void MeshStore::Bind(LineMesh& lines) {
  const bool isNew = !lines.card_ || !objects_.Made(lines.card_->buffer);
  if (isNew) {
    lines.card_ = std::make_shared<CardLines>();
    lines.card_->buffer = objects_.Create(CardKind::BUFFER);
    lines.card_->texture = objects_.Create(CardKind::TEXTURE);
  }
  CardLines& card = *lines.card_;
  if (card.revision != lines.revision_) {
    static_assert(sizeof(LineMesh::Point) == 32, "the shader reads two texels for each point");
    glBindBuffer(GL_TEXTURE_BUFFER, card.buffer.Name());
    Fill(GL_TEXTURE_BUFFER, lines.Points(), card.revision != 0);
    card.revision = lines.revision_;
  }
  glBindTexture(GL_TEXTURE_BUFFER, card.texture.Name());
  // The texture refers to the buffer instead of copying it, so later uploads show without another
  // call.
  if (isNew) glTexBuffer(GL_TEXTURE_BUFFER, GL_RGBA32UI, card.buffer.Name());
}

}  // namespace engine
