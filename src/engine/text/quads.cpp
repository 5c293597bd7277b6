/*
 * Collects textured rectangles in parts and hands each part to the draw list as triangles. A new
 * part begins whenever the texture differs from that of the last one, so the order of the calls to
 * Add is kept.
 */
#include "engine/text/quads.h"

namespace engine {
namespace {

// The same for every list of quads; only longer ones need more of them.
std::span<const uint32_t> IndicesOf(size_t vertices) {
  // Shared and only growing: a span is good until a call for a longer list, which may move the
  // numbers. For 8 vertices count is 12, and the second quad gets 4, 5, 6, 4, 6, 7.
  static std::vector<uint32_t> indices;
  const size_t count = vertices / 4 * 6;
  for (auto first = static_cast<uint32_t>(indices.size() / 6 * 4); indices.size() < count; first += 4)
    for (const uint32_t corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
  return {indices.data(), count};
}

}  // namespace

void Quads::Add(const Sprite& sprite, Vector2 from, Vector2 to, uint32_t color) {
  if (parts_.empty() || parts_.back().texture != sprite.texture) {
    parts_.push_back({sprite.texture, {}});
    if (parts_.size() == 1) parts_[0].vertices.reserve(expected_ * 4);
  }
  const Rect& uv = sprite.uv;
  const DrawVertex corners[] = {{from, uv.Min(), color},
                                {{to.x, from.y}, {uv.Right(), uv.y}, color},
                                {to, uv.Max(), color},
                                {{from.x, to.y}, {uv.x, uv.Top()}, color}};
  std::vector<DrawVertex>& vertices = parts_.back().vertices;
  vertices.insert(vertices.end(), std::begin(corners), std::end(corners));
}

void Quads::Draw(DrawList& list) const {
  for (const Part& part : parts_) list.Triangles(part.texture, part.vertices, IndicesOf(part.vertices.size()));
}

}  // namespace engine
