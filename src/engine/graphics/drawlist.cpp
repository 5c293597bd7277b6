/*
 * Records what is drawn into one vector for each kind, and batches that say which stretch of it
 * shares texture, clip and transform. An added shape first goes through Reach, which turns it away
 * outside the clip and otherwise widens extent_; then BatchFor continues the last batch or opens
 * one, and the data is appended. That order matters, as Reach looks at whether there are batches
 * yet and BatchFor at the size before the new data. Clip and transform affect only what is added
 * after them.
 */
#include "engine/graphics/drawlist.h"

#include "engine/graphics/texture.h"

namespace engine {
namespace {

// The clip of a batch when none was pushed, from -1e9 to 1e9 on both axes, so that a batch has a
// rectangle to cut at in either case.
constexpr Rect EVERYWHERE{-1e9f, -1e9f, 2e9f, 2e9f};

template <typename Points, typename Position>
Rect BoundsOf(const Points& points, Position position) {
  Bounds bounds;
  for (const auto& point : points) bounds.Add(Vector3(position(point)));
  return bounds.Empty() ? Rect{} : Rect::FromCorners(Vector2(bounds.min), Vector2(bounds.max));
}

bool IsClear(const Color& fill, float border, const Color& borderColor) {
  return fill.a <= 0 && (border <= 0 || borderColor.a <= 0);
}

}  // namespace

// Adding 0.5 rounds to the nearest step: 0.5 becomes 127.5 + 0.5 = 128. Red goes into the lowest
// byte, alpha into the highest.
uint32_t DrawList::Pack(const Color& color) {
  auto byte = [](float value) { return static_cast<uint32_t>(Clamp01(value) * 255 + 0.5f); };
  return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24;
}

// Alpha is expected between 0 and 1, since the packed byte isn't clamped again here. Calls
// multiply: fading by 0.5 twice leaves a quarter.
void DrawList::Fade(float alpha) {
  for (DrawVertex& vertex : vertices_) {
    const auto faded = static_cast<uint32_t>(static_cast<float>(vertex.color >> 24) * alpha + 0.5f);
    vertex.color = (vertex.color & 0xFFFFFF) | faded << 24;
  }
  for (KeptBox& box : boxes_) box.fill.a *= alpha, box.borderColor.a *= alpha;
  for (KeptRing& ring : rings_) ring.color.a *= alpha;
  for (KeptPolygon& polygon : polygons_) polygon.fill.a *= alpha, polygon.borderColor.a *= alpha;
  for (KeptLine& line : lines_) line.color.a *= alpha;
}

// Pushes an entry even if nothing is left of the clip, so that one PopClip undoes one PushClip.
void DrawList::PushClip(const Rect& clip) {
  const Rect cut = BoundingBox(transform_, clip);
  clips_.push_back(clips_.empty() ? cut : clips_.back().Intersection(cut));
}

// Batches hold a copy of their clip, so those already there stay as they are.
void DrawList::PopClip() {
  if (!clips_.empty()) clips_.pop_back();
}

void DrawList::SetTransform(const Matrix4& transform) { transform_ = transform; }

bool DrawList::Reach(const Rect& bounds) {
  Rect seen = BoundingBox(transform_, bounds);
  if (!clips_.empty()) {
    // Hairlines may have no width here and still get a pixel on the screen.
    if (!clips_.back().Overlaps(seen.Grown(0.5f))) return false;
    seen = seen.Intersection(clips_.back());
  }
  // The first thing sets the extent alone; joining it with the empty rectangle would pull in the
  // origin, even for a box far away from it.
  extent_ = batches_.empty()
                ? seen
                : Rect::FromCorners({std::min(extent_.x, seen.x), std::min(extent_.y, seen.y)},
                                    {std::max(extent_.Right(), seen.Right()), std::max(extent_.Top(), seen.Top())});
  return true;
}

// Only the last batch is compared, because joining an earlier one would change what covers what:
// box, ring, box make three batches. A new batch starts with a count of 0, which the caller
// raises.
DrawList::Batch& DrawList::BatchFor(const std::shared_ptr<Texture>& texture, Kind kind, size_t end) {
  const Rect& clip = clips_.empty() ? EVERYWHERE : clips_.back();
  if (!batches_.empty()) {
    Batch& last = batches_.back();
    if (last.texture == texture && last.kind == kind && last.clip == clip &&
        std::ranges::equal(last.transform.m, transform_.m))
      return last;
  }
  return batches_.emplace_back(Batch{texture, clip, transform_, kind, static_cast<uint32_t>(end)});
}

void DrawList::Triangles(const std::shared_ptr<Texture>& texture, std::span<const DrawVertex> vertices,
                         std::span<const uint32_t> indices) {
  if (indices.empty() || !Reach(BoundsOf(vertices, [](const DrawVertex& v) { return v.position; }))) return;
  const auto first = static_cast<uint32_t>(vertices_.size());
  BatchFor(texture, Kind::TRIANGLES, indices_.size()).count += static_cast<uint32_t>(indices.size());
  vertices_.insert(vertices_.end(), vertices.begin(), vertices.end());
  // Indices come in relative to the vertices of this call: with 8 vertices stored before, 2
  // becomes 10.
  for (const uint32_t index : indices) indices_.push_back(first + index);
}

void DrawList::Quad(const std::shared_ptr<Texture>& texture, const Rect& rect, const Rect& uv, const Color& color) {
  static constexpr uint32_t CORNERS[] = {0, 1, 2, 0, 2, 3};
  const uint32_t packed = Pack(color);
  const DrawVertex vertices[] = {{rect.Min(), uv.Min(), packed},
                                 {{rect.Right(), rect.y}, {uv.Right(), uv.y}, packed},
                                 {rect.Max(), uv.Max(), packed},
                                 {{rect.x, rect.Top()}, {uv.x, uv.Top()}, packed}};
  Triangles(texture, vertices, CORNERS);
}

template <class Shape>
void DrawList::AddShape(std::vector<Shape>& shapes, const Shape& shape, Kind kind,
                        const std::shared_ptr<Texture>& texture) {
  ++BatchFor(texture, kind, shapes.size()).count;
  shapes.push_back(shape);
}

void DrawList::Box(const DrawBox& box) {
  // What can't be seen is turned away before Reach, so it doesn't widen the extent. The bounds
  // grow by the softness, as the blur goes that far outwards.
  if (IsClear(box.fill, box.border, box.borderColor) || !Reach(box.rect.Grown(box.softness))) return;
  AddShape(boxes_, {box.rect, box.uv, box.fill, box.borderColor, box.radius, box.border, box.softness}, Kind::BOXES,
           box.texture);
}

void DrawList::Ring(const DrawRing& ring) {
  const Rect rect{ring.center.x - ring.radius, ring.center.y - ring.radius, 2 * ring.radius, 2 * ring.radius};
  if (ring.to <= ring.from || !Reach(rect)) return;
  AddShape(rings_, {rect, ring.color, ring.width, ring.from, ring.to}, Kind::RINGS);
}

void DrawList::Polygon(const DrawPolygon& polygon) {
  // Other counts are dropped without a word.
  if (polygon.points.size() < 3 || polygon.points.size() > 16) return;
  const Rect rect = BoundsOf(polygon.points, [](Vector2 point) { return point; });
  if (IsClear(polygon.fill, polygon.border, polygon.borderColor) || !Reach(rect.Grown(polygon.softness))) return;
  // firstPoint is the size of points_ before this polygon's points are appended below.
  AddShape(polygons_,
           {rect, polygon.fill, polygon.borderColor, polygon.radius, polygon.border, polygon.softness,
            static_cast<uint32_t>(points_.size()), static_cast<uint32_t>(polygon.points.size())},
           Kind::POLYGONS);
  points_.insert(points_.end(), polygon.points.begin(), polygon.points.end());
}

void DrawList::Line(Vector2 from, Vector2 to, float width, const Color& color) {
  const Vector2 ends[] = {from, to};
  if (!Reach(BoundsOf(ends, [](Vector2 point) { return point; }).Grown(width / 2))) return;
  AddShape(lines_, {from, to, width, color}, Kind::LINES);
}

// Also forgets clips and transform, which have to be set again for the next round.
void DrawList::Clear() {
  batches_.clear();
  vertices_.clear();
  indices_.clear();
  boxes_.clear();
  rings_.clear();
  polygons_.clear();
  lines_.clear();
  points_.clear();
  clips_.clear();
  transform_ = {};
  extent_ = {};
}

}  // namespace engine
