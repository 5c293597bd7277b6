/*
 * Turns the batches of a draw list into vertices, indices and records for a shader. Add settles
 * clip and transform for each batch, and AddBatch passes its contents on: triangles are copied,
 * while boxes, rings, polygons and lines become a Form, which AddForm lays out as a patch of four
 * corners with its measures in records_. AddCorners cuts at the clip and emits triangles. StartRun
 * has to come before anything is added to indices_ and EndRun after it, as a run is a stretch of
 * that vector.
 */
#include "engine/graphics/canvasgeometry.h"

#include <algorithm>
#include <span>
#include <utility>

namespace engine {
namespace {

// In pixels. From here on reading a texture in vain costs more than another call.
constexpr float LARGE = 100 * 100;

Color Unpack(uint32_t color) {
  return {(color & 255) / 255.0f, (color >> 8 & 255) / 255.0f, (color >> 16 & 255) / 255.0f, (color >> 24) / 255.0f};
}

Vector4 AsVector(const Color& color) { return {color.r, color.g, color.b, color.a}; }

Vector2 Apply(const Matrix4& m, Vector2 p) {
  return {m.m[0] * p.x + m.m[4] * p.y + m.m[12], m.m[1] * p.x + m.m[5] * p.y + m.m[13]};
}

bool IsUpright(const Matrix4& m) { return m.m[1] == 0 && m.m[4] == 0 && m.m[0] > 0 && m.m[5] > 0; }

// To whole pixels, but what has a size keeps at least one.
Rect Snapped(const Rect& rect) {
  // Edges are rounded rather than the size, so boxes that touch before still touch after. With x
  // at 10.2 and a width of 0.2 both edges round to 10, and the right one moves to 11.
  const Vector2 min{Round(rect.x), Round(rect.y)};
  Vector2 max{Round(rect.Right()), Round(rect.Top())};
  if (max.x <= min.x && rect.width > 0) max.x = min.x + 1;
  if (max.y <= min.y && rect.height > 0) max.y = min.y + 1;
  return Rect::FromCorners(min, max);
}

bool Holds(const Rect& clip, Vector2 p) {
  return p.x >= clip.x && p.x <= clip.Right() && p.y >= clip.y && p.y <= clip.Top();
}

// Cuts a convex polygon at one side of the clip; `inside` gives the distance to it, positive within.
template <typename Corner, typename Inside>
void CutAt(std::vector<Corner>& corners, Inside inside) {
  std::vector<Corner> kept;
  for (size_t i = 0; i < corners.size(); ++i) {
    const Corner &from = corners[i], &to = corners[(i + 1) % corners.size()];
    const float a = inside(from.position), b = inside(to.position);
    if (a >= 0) kept.push_back(from);
    // The edge crosses the side, so a and b lie on different sides of zero and a - b can't be
    // zero. From 3 within to 1 beyond, t is 3 / (3 + 1) = 0.75. Place and colour move along with
    // the position, which keeps the shader's measures right at the cut.
    if ((a >= 0) != (b >= 0)) {
      const float t = a / (a - b);
      kept.push_back({Lerp(from.position, to.position, t), Lerp(from.at, to.at, t), Lerp(from.color, to.color, t)});
    }
  }
  corners.swap(kept);
}

// For boxes that Placed has transformed already; applying their transform again would scale them
// twice.
const Matrix4 UNMOVED;
// Form holds its texture by reference, so the default has to outlive it.
const std::shared_ptr<Texture> NO_TEXTURE;

// Moved to whole pixels, unless it is soft.
DrawList::KeptBox Placed(DrawList::KeptBox box, const Matrix4& upright) {
  const float scale = std::sqrt(upright.m[0] * upright.m[5]);
  const Rect scaled = Rect::FromCorners(Apply(upright, box.rect.Min()), Apply(upright, box.rect.Max()));
  box.rect = box.softness > 0 ? scaled : Snapped(scaled);
  box.radius *= scale;
  // A thin border would round away: 1 at a scale of 0.4 gives 0 and is lifted to 1. No border
  // stays none.
  box.border = box.border > 0 ? std::max(Round(box.border * scale), 1.0f) : 0;
  box.softness *= scale;
  return box;
}

float FittingRadius(float radius, Vector2 half) { return std::min({radius, half.x, half.y}); }

}  // namespace

// What the shader draws: each shape comes down to one of three, around its centre.
struct CanvasGeometry::Form {
  enum Kind { BOX, RING, POLYGON } kind = BOX;
  Vector2 center, half;
  Vector3 values;  // radius, border, softness; of a ring: width, from, to
  Color fill, border = CLEAR;
  const std::shared_ptr<Texture>& texture = NO_TEXTURE;
  Rect uv = {};
  std::span<const Vector2> points = {};
  Vector2 along{1, 0};  // where its x runs

  RunKind GetRunKind() const {
    if (kind != BOX) return RunKind::CURVED;
    // Half sides multiplied by four give the area: 200 by 60 is 12000 and goes to PLAIN, while 100
    // by 100 only equals LARGE and stays MIXED.
    return !texture && half.x * half.y * 4 > LARGE ? RunKind::PLAIN : RunKind::MIXED;
  }
};

void CanvasGeometry::StartRun(const std::shared_ptr<Texture>& texture, RunKind kind) {
  if (!std::exchange(breaks_, false) && !runs_.empty()) {
    Run& last = runs_.back();
    // What has no texture joins a run of its kind whatever that shows, and a run without one takes
    // on the first that comes. None, A, none stay one run; B after that starts another.
    if (last.kind == kind && (!texture || !last.texture || last.texture == texture)) {
      if (texture) last.texture = texture;
      return;
    }
  }
  runs_.push_back({texture, kind, static_cast<uint32_t>(indices_.size()), 0});
}

void CanvasGeometry::AddFlat(const DrawList& list, float scale) { Add(list, {.scale = scale}); }

void CanvasGeometry::AddPlaced(const DrawList& list, const Matrix4& transform, float pixels, const Color& tint) {
  Add(list, {.pixels = std::max(pixels, 1e-6f), .flat = false, .place = transform, .tint = tint});
}

void CanvasGeometry::Add(const DrawList& list, Target target) {
  for (const DrawList::Batch& batch : list.Batches()) {
    const Rect& clip = batch.clip;
    // The clip is in canvas pixels already, so it is scaled but doesn't go through the batch's
    // transform.
    target.clip = {clip.x * target.scale, clip.y * target.scale, clip.width * target.scale, clip.height * target.scale};
    if (target.flat)
      target.clip = Rect::FromCorners({Round(target.clip.x), Round(target.clip.y)},
                                      {Round(target.clip.Right()), Round(target.clip.Top())});
    target.transform = Matrix4::Transform({}, {}, {target.scale, target.scale, 1}) * batch.transform;
    AddBatch(list, batch, target);
  }
}

void CanvasGeometry::AddBatch(const DrawList& list, const DrawList::Batch& batch, const Target& target) {
  using enum DrawList::Kind;
  if (batch.kind == TRIANGLES) return AddTriangles(list, batch, target);
  for (uint32_t i = batch.first; i < batch.first + batch.count; ++i)
    if (batch.kind == BOXES)
      AddBox(list.Boxes()[i], batch.texture, target);
    else if (batch.kind == RINGS)
      AddRing(list.Rings()[i], target);
    else if (batch.kind == POLYGONS)
      AddPolygon(list, list.Polygons()[i], target);
    else
      AddLine(list.Lines()[i], target);
}

void CanvasGeometry::AddTriangles(const DrawList& list, const DrawList::Batch& batch, const Target& target) {
  StartRun(batch.texture);
  const uint32_t* indices = list.Indices().data() + batch.first;
  // Only the vertices between the lowest and the highest index are copied. The batch needs at
  // least one index for this; DrawList::Triangles turns empty input away.
  const auto [lowest, highest] = std::minmax_element(indices, indices + batch.count);
  const uint32_t first = *lowest, end = *highest + 1;
  // This may wrap below zero, and adding an index wraps it back: with 40 vertices here and a first
  // of 100, index 103 lands at 43.
  const auto offset = static_cast<uint32_t>(vertices_.size()) - first;
  const uint32_t shape = batch.texture ? TEXTURED : PLAIN;

  bool isCut = false;
  for (uint32_t i = first; i < end; ++i) {
    const DrawVertex& vertex = list.Vertices()[i];
    const Vector2 position = Apply(target.transform, vertex.position);
    isCut |= !Holds(target.clip, position);
    const uint32_t color = target.tint == WHITE ? vertex.color : DrawList::Pack(Unpack(vertex.color) * target.tint);
    vertices_.push_back({Vector3(position), vertex.uv, color, shape});
  }
  if (!isCut) {
    for (uint32_t i = 0; i < batch.count; ++i) indices_.push_back(indices[i] + offset);
  } else {
    for (uint32_t i = 0; i + 2 < batch.count; i += 3) {
      corners_.clear();
      for (uint32_t k = 0; k < 3; ++k) {
        const Vertex& vertex = vertices_[indices[i + k] + offset];
        corners_.push_back({Vector2(vertex.position), vertex.at, Unpack(vertex.color)});
      }
      // Whole triangles go on sharing the copied vertices; the others get corners of their own.
      if (std::ranges::all_of(corners_, [&](const Corner& corner) { return Holds(target.clip, corner.position); }))
        for (uint32_t k = 0; k < 3; ++k) indices_.push_back(indices[i + k] + offset);
      else
        AddCorners(corners_, shape, target);
    }
  }
  // Comes last because cutting needs positions in the canvas plane. It covers only the copied
  // vertices, as AddCorners has placed its own already.
  if (!target.flat)
    for (uint32_t i = first; i < end; ++i) {
      Vertex& vertex = vertices_[i + offset];
      vertex.position = target.place.TransformPoint(vertex.position);
    }
  EndRun();
}

void CanvasGeometry::AddBox(const DrawList::KeptBox& box, const std::shared_ptr<Texture>& texture,
                            const Target& target) {
  // Discs keep their place, so that they share a centre with rings.
  const bool isDisc = box.rect.width == box.rect.height && box.radius * 2 >= box.rect.width;
  const bool isPlaced = target.flat && !isDisc && IsUpright(target.transform);
  const auto& [rect, uv, fill, border, radius, width, softness] = isPlaced ? Placed(box, target.transform) : box;
  const Vector2 half = rect.Size() / 2;
  AddForm({.center = rect.Center(),
           .half = half,
           .values = {FittingRadius(radius, half), width, softness},
           .fill = fill,
           .border = border,
           .texture = texture,
           .uv = uv},
          isPlaced ? UNMOVED : target.transform, target);
}

void CanvasGeometry::AddRing(const DrawList::KeptRing& ring, const Target& target) {
  AddForm({.kind = Form::RING,
           .center = ring.rect.Center(),
           .half = ring.rect.Size() / 2,
           .values = {ring.width, ring.from, ring.to},
           .fill = ring.color},
          target.transform, target);
}

void CanvasGeometry::AddPolygon(const DrawList& list, const DrawList::KeptPolygon& polygon, const Target& target) {
  const Vector2 half = polygon.rect.Size() / 2;
  AddForm({.kind = Form::POLYGON,
           .center = polygon.rect.Center(),
           .half = half,
           .values = {FittingRadius(polygon.radius, half), polygon.border, polygon.softness},
           .fill = polygon.fill,
           .border = polygon.borderColor,
           .points = std::span(list.Points()).subspan(polygon.firstPoint, polygon.pointCount)},
          target.transform, target);
}

// A turned box.
void CanvasGeometry::AddLine(const DrawList::KeptLine& line, const Target& target) {
  const Vector2 way = line.to - line.from;
  // From (0, 0) to (10, 0) with a width of 4 the half size is (7, 2), as the radius is added at
  // both ends. A line without length becomes a disc, and its direction falls back to x to avoid
  // dividing by zero.
  const float length = way.Length(), radius = line.width / 2;
  AddForm({.center = line.from + way / 2,
           .half = {length / 2 + radius, radius},
           .values = {radius, 0, 0},
           .fill = line.color,
           .along = length > 0 ? way / length : Vector2{1, 0}},
          target.transform, target);
}

void CanvasGeometry::AddForm(const Form& form, const Matrix4& transform, const Target& target) {
  StartRun(form.texture, form.GetRunKind());
  const auto record = static_cast<uint32_t>(records_.size());
  AddRecords(form, target.tint);
  // Room for the smooth edge around the shape.
  const float unit =
      target.pixels * std::min(std::hypot(transform.m[0], transform.m[1]), std::hypot(transform.m[4], transform.m[5]));
  // One pixel in the form's units, on top of the softness: at 2 pixels a unit and a softness of 4
  // that is 4.5. The smaller scale of the two axes is used, so it suffices along both. A ring
  // keeps an angle in values.z, which mustn't count here.
  const float margin = (form.kind == Form::RING ? 0 : form.values.z) + 1 / std::max(unit, 1e-6f);
  const Vector2 reach = form.half + Vector2{margin, margin}, across{-form.along.y, form.along.x};
  const Color fill = form.fill * target.tint;
  corners_.clear();
  for (const Vector2 corner : {Vector2{-1, -1}, {1, -1}, {1, 1}, {-1, 1}}) {
    // `at` stays in the form's own units around its centre, whatever the transform does, and the
    // shader measures distances from it.
    const Vector2 at = corner * reach;
    corners_.push_back({Apply(transform, form.center + form.along * at.x + across * at.y), at, fill});
  }
  AddCorners(corners_, FIRST_RECORD + record, target);
  EndRun();
}

// The vertex shader fetches these four by their order, and expects the points of a polygon
// directly behind them.
void CanvasGeometry::AddRecords(const Form& form, const Color& tint) {
  const Vector3& values = form.values;
  records_.push_back({form.half.x, form.half.y, static_cast<float>(form.kind), form.texture ? 1.0f : 0.0f});
  records_.push_back({values.x, values.y, values.z, static_cast<float>(form.points.size())});
  records_.push_back(AsVector(form.border * tint));
  records_.push_back({form.uv.x, form.uv.y, form.uv.width, form.uv.height});
  if (!form.points.empty()) AddPoints(form);
}

void CanvasGeometry::AddCorners(std::vector<Corner>& corners, uint32_t shape, const Target& target) {
  const Rect& clip = target.clip;
  if (!std::ranges::all_of(corners, [&](const Corner& corner) { return Holds(clip, corner.position); })) {
    CutAt(corners, [&](Vector2 p) { return p.x - clip.x; });
    CutAt(corners, [&](Vector2 p) { return clip.Right() - p.x; });
    CutAt(corners, [&](Vector2 p) { return p.y - clip.y; });
    CutAt(corners, [&](Vector2 p) { return clip.Top() - p.y; });
  }
  const auto first = static_cast<uint32_t>(vertices_.size());
  for (const Corner& corner : corners) {
    const Vector3 position(corner.position);
    vertices_.push_back({target.flat ? position : target.place.TransformPoint(position), corner.at,
                         DrawList::Pack(corner.color), shape});
  }
  // A fan from the first corner, which works for convex shapes only. Four corners give two
  // triangles; if the cuts left fewer than three, there are none.
  for (uint32_t i = 2; i < corners.size(); ++i) indices_.insert(indices_.end(), {first, first + i - 1, first + i});
}

// The shader grows the polygon by the radius again, which rounds its corners.
void CanvasGeometry::AddPoints(const Form& form) {
  std::vector<Vector2> points(form.points.begin(), form.points.end());
  for (Vector2& point : points) point -= form.center;
  const size_t count = points.size();
  const float radius = form.values.x;
  float area = 0;
  for (size_t i = 0; i < count; ++i) {
    const Vector2 a = points[i], b = points[(i + 1) % count];
    area += a.x * b.y - a.y * b.x;
  }
  // The inward directions below and the shader's test for outside both need points that run
  // anticlockwise, which a positive area means with y up.
  if (area < 0) std::ranges::reverse(points);
  // A copy, since each corner is worked out from neighbours that haven't moved yet.
  std::vector<Vector2> inner = points;
  if (radius > 0)
    for (size_t i = 0; i < count; ++i) {
      const Vector2 before = (points[i] - points[(i + count - 1) % count]).Normalized();
      const Vector2 after = (points[(i + 1) % count] - points[i]).Normalized();
      const Vector2 inwards = Vector2{-before.y, before.x} + Vector2{-after.y, after.x};
      // Moves the corner until both its edges have gone in by the radius. At the corner (10, 0) of
      // a square from (0, 0) to (10, 10) and with a radius of 2, inwards is (-1, 1), its squared
      // length 2 and the shift (-2, 2). The floor limits the shift at very sharp corners, where
      // the two normals nearly cancel out.
      inner[i] += inwards * (2 * radius / std::max(inwards.SquaredLength(), 0.01f));
    }
  // An odd last point is paired with zeros: five points fill three records, and the count in
  // values.w keeps the shader from using the filler.
  for (size_t i = 0; i < count; i += 2) {
    const Vector2 next = i + 1 < count ? inner[i + 1] : Vector2{};
    records_.push_back({inner[i].x, inner[i].y, next.x, next.y});
  }
}

void CanvasGeometry::Clear() {
  vertices_.clear();
  indices_.clear();
  records_.clear();
  runs_.clear();
  breaks_ = false;
}

}  // namespace engine
