/*
 * Finds where a ray enters a body and whether two bodies touch, with one Meet for each pair of
 * shapes that can. Cast and Touch pick it by the shapes' types. Blocks and prisms are tested in
 * the space of their box, whose axes have length 1, so that distances stay world units. Ray
 * directions must have length 1 too, and a ray that starts inside a body doesn't meet it.
 */
#include "engine/physics/shape.h"

#include "engine/base/boostgeometry.h"

namespace engine {
namespace {

// The part of a ray that lies between planes.
struct Section {
  // The whole line at first, also behind the origin. Cuts only narrow it; from > to means that
  // nothing is left.
  float from = -INFINITY, to = INFINITY;

  // `place` and `direction` are the ray's, across planes that stand `half` to either side.
  void Cut(float place, float direction, float half) {
    if (direction == 0) {
      if (std::abs(place) > half) to = -INFINITY;
      return;
    }
    // From -5 in direction 1, planes at 1 to either side are crossed at 4 and 6. In direction -1
    // it is -4 and -6, hence the min and max.
    const float a = (-half - place) / direction, b = (half - place) / direction;
    from = std::max(from, std::min(a, b));
    to = std::min(to, std::max(a, b));
  }
};

float Along(Vector3 v, size_t axis) { return axis == 0 ? v.x : axis == 1 ? v.y : v.z; }

std::optional<float> Meet(const Ray&, std::monostate) { return std::nullopt; }

std::optional<float> Meet(const Ray& ray, const Ball& ball) {
  const Vector3 way = ball.center - ray.origin;
  const float middle = Dot(way, ray.direction);
  // From the nearest point of the ray: the difference of squared distances would lose small balls far away.
  const float room = ball.radius * ball.radius - (way - ray.direction * middle).SquaredLength();
  if (room < 0) return std::nullopt;
  // With the center 10 ahead and 3 beside the ray, a radius of 5 leaves a room of 16 and a
  // distance of 10 - 4 = 6. It is negative for a start inside or a ball behind.
  const float distance = middle - std::sqrt(room);
  return distance >= 0 ? std::optional(distance) : std::nullopt;
}

std::optional<float> Meet(const Ray& ray, const Block& block) {
  const Vector3 origin = block.ToLocal(ray.origin), direction = block.DirectionToLocal(ray.direction);
  Section inside;
  for (size_t axis = 0; axis < 3; ++axis) inside.Cut(Along(origin, axis), Along(direction, axis), block.half[axis]);
  return inside.from >= 0 && inside.from <= inside.to ? std::optional(inside.from) : std::nullopt;
}

bool Covers(const std::vector<Vector2>& outline, Vector2 point) { return boost::geometry::covered_by(point, outline); }

std::optional<float> Meet(const Ray& ray, const Prism& prism) {
  const Vector3 origin = prism.box.ToLocal(ray.origin), direction = prism.box.DirectionToLocal(ray.direction);
  Section inside;
  inside.Cut(origin.z, direction.z, prism.box.half[2]);
  const float start = std::max(inside.from, 0.0f);
  if (start > inside.to) return std::nullopt;
  const Vector2 at(origin), flat(direction);
  // Already over the outline where the ray gets into the thickness: it enters through a face, or
  // started inside.
  if (Covers(prism.outline, at + flat * start)) return inside.from >= 0 ? std::optional(start) : std::nullopt;

  // It may still come in through a side.
  std::optional<float> nearest;
  for (size_t i = 0; i < prism.outline.size(); ++i) {
    const Vector2 corner = prism.outline[i], side = prism.outline[(i + 1) % prism.outline.size()] - corner;
    // Solves at + flat * distance = corner + side * part. From (0, 0) in direction (1, 0), a side
    // from (4, -1) to (4, 1) gives across 2, distance 4 and part 0.5.
    const float across = flat.x * side.y - flat.y * side.x;
    // A side that runs along the ray is met at the ends of its neighbours.
    if (across == 0) continue;
    const Vector2 way = corner - at;
    const float distance = (way.x * side.y - way.y * side.x) / across,
                part = (way.x * flat.y - way.y * flat.x) / across;
    if (part < 0 || part > 1 || distance < start || distance > inside.to) continue;
    if (!nearest || distance < *nearest) nearest = distance;
  }
  return nearest;
}

std::optional<float> Meet(const Ray& ray, const Plane& plane) {
  const float towards = Dot(ray.direction, plane.normal), above = Dot(ray.origin - plane.point, plane.normal);
  // Only from above: at a height of 6, falling 0.6 per unit, the plane is 10 away.
  return towards < 0 && above >= 0 ? std::optional(above / -towards) : std::nullopt;
}

bool Meet(const Ball& a, const Ball& b) {
  const float reach = a.radius + b.radius;
  return (a.center - b.center).SquaredLength() <= reach * reach;
}

bool Meet(const Ball& ball, const Block& block) {
  const Vector3 center = block.ToLocal(ball.center);
  float squared = 0;
  for (size_t axis = 0; axis < 3; ++axis) {
    // Only what lies past the half counts. With halves of 1, a center at (4, 5, 0) is 3 and 4
    // beyond, 25 when squared, and a radius of 5 just touches.
    const float beyond = std::max(std::abs(Along(center, axis)) - block.half[axis], 0.0f);
    squared += beyond * beyond;
  }
  return squared <= ball.radius * ball.radius;
}

bool Meet(const Ball& ball, const Prism& prism) {
  if (!Meet(ball, prism.box)) return false;
  const Vector3 center = prism.box.ToLocal(ball.center);
  const float beyond = std::max(std::abs(center.z) - prism.box.half[2], 0.0f);
  // 0 inside the outline. It is measured at right angles to beyond, so the squares add up.
  const auto beside = static_cast<float>(boost::geometry::distance(Vector2(center), prism.outline));
  return beyond * beyond + beside * beside <= ball.radius * ball.radius;
}

// Boxes are apart when they are along one of their axes or across two of them.
bool Meet(const Block& a, const Block& b) {
  const Vector3 way = b.center - a.center;
  const auto reach = [](const Block& block, Vector3 axis) {
    float sum = 0;
    for (size_t i = 0; i < 3; ++i) sum += std::abs(Dot(block.axes[i], axis)) * block.half[i];
    return sum;
  };
  // Both sides grow with the axis's length, so crossed axes need not be normalized.
  const auto apart = [&](Vector3 axis) { return std::abs(Dot(way, axis)) > reach(a, axis) + reach(b, axis); };
  for (size_t i = 0; i < 3; ++i)
    if (apart(a.axes[i]) || apart(b.axes[i])) return false;
  for (const Vector3 one : a.axes)
    for (const Vector3 other : b.axes) {
      const Vector3 across = Cross(one, other);
      // Nearly parallel axes give a product without a sure direction, and their own directions
      // were tried above.
      if (across.SquaredLength() > 1e-6f && apart(across)) return false;
    }
  return true;
}

// What of the box lies in the prism's thickness, seen along it, must meet the outline.
bool Meet(const Block& block, const Prism& prism) {
  if (!Meet(block, prism.box)) return false;
  std::array<Vector3, 8> corners;
  // The bits of i choose the sides: 5 is plus on axes 0 and 2, minus on axis 1.
  for (size_t i = 0; i < corners.size(); ++i) {
    Vector3 corner = block.center;
    for (size_t axis = 0; axis < 3; ++axis)
      corner += block.axes[axis] * (i >> axis & 1 ? block.half[axis] : -block.half[axis]);
    corners[i] = prism.box.ToLocal(corner);
  }
  boost::geometry::model::multi_point<Vector2> seen;
  for (size_t i = 0; i < corners.size(); ++i)
    for (size_t axis = 0; axis < 3; ++axis) {
      // Starts only from the corner with the bit clear, so each of the 12 edges comes once.
      if (i >> axis & 1) continue;
      const Vector3 from = corners[i], edge = corners[i | size_t{1} << axis] - from;
      Section inside{0, 1};
      inside.Cut(from.z, edge.z, prism.box.half[2]);
      if (inside.from > inside.to) continue;
      // The corners of the slice all lie on edges of the box, so the hull of these ends is the
      // slice as seen along the prism.
      seen.push_back(Vector2(from + edge * inside.from));
      seen.push_back(Vector2(from + edge * inside.to));
    }
  std::vector<Vector2> hull;
  boost::geometry::convex_hull(seen, hull);
  return boost::geometry::intersects(hull, prism.outline);
}

bool Meet(const Prism& a, const Prism& b) { return Meet(a.box, b); }

}  // namespace

std::optional<Block> Block::From(const Matrix4& toWorld, Vector3 center, Vector3 size) {
  Block block;
  block.center = toWorld.TransformPoint(center);
  block.axes = {toWorld.TransformDirection(RIGHT), toWorld.TransformDirection(UP), toWorld.TransformDirection(FORWARD)};
  for (size_t axis = 0; axis < 3; ++axis) {
    // The scale moves from the axis into the half: size 2 under scale 3 gives 3. An axis without
    // length has no direction, hence no block.
    const float scale = block.axes[axis].Length();
    if (scale < 1e-6f) return std::nullopt;
    block.axes[axis] = block.axes[axis] / scale;
    block.half[axis] = std::abs(Along(size, axis)) * scale / 2;
  }
  return block;
}

Vector3 Block::ToLocal(Vector3 point) const { return DirectionToLocal(point - center); }
Vector3 Block::DirectionToLocal(Vector3 direction) const {
  return {Dot(direction, axes[0]), Dot(direction, axes[1]), Dot(direction, axes[2])};
}

Bounds BoundsOf(const ColliderShape& shape) {
  if (const Ball* ball = std::get_if<Ball>(&shape)) {
    const Vector3 reach{ball->radius, ball->radius, ball->radius};
    return {ball->center - reach, ball->center + reach};
  }
  const Prism* prism = std::get_if<Prism>(&shape);
  const Block* block = prism ? &prism->box : std::get_if<Block>(&shape);
  if (!block) return {};
  Vector3 reach;
  for (size_t axis = 0; axis < 3; ++axis) {
    // Adds up how far each axis reaches: halves of 1 turned by 45 degrees about z give 0.71 + 0.71
    // = 1.41 along x.
    const Vector3 along = block->axes[axis] * block->half[axis];
    reach += {std::abs(along.x), std::abs(along.y), std::abs(along.z)};
  }
  return {block->center - reach, block->center + reach};
}

std::optional<float> Cast(const Ray& ray, const ColliderShape& shape) {
  return std::visit([&](const auto& body) { return Meet(ray, body); }, shape);
}

bool Touch(const ColliderShape& a, const ColliderShape& b) {
  // Tries both orders, so a pair of shapes needs only one Meet. Pairs without one, such as a plane
  // with anything, never touch.
  return std::visit(
      [](const auto& one, const auto& other) {
        if constexpr (requires { Meet(one, other); })
          return Meet(one, other);
        else if constexpr (requires { Meet(other, one); })
          return Meet(other, one);
        else
          return false;
      },
      a, b);
}

}  // namespace engine
