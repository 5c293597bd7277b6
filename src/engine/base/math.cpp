/*
 * Does the arithmetic behind the vectors, rotations, rectangles, matrices and boxes. Rotations are
 * unit quaternions, built from an axis and an angle, from Euler angles or from a direction, and
 * Matrix4::Transform turns them into columns of a matrix. Matrices multiply column vectors, so in
 * a product the right factor acts first. Bounds and BoundingBox build on the matrix functions.
 * Inputs without a usable answer, such as vectors of no length or singular matrices, mostly give
 * zero or the identity and not NaN.
 */
#include "engine/base/math.h"

#include "engine/base/type.h"

namespace engine {

void Vector2::Describe(Members<Vector2>& m) { m("x", &Vector2::x)("y", &Vector2::y); }
void Vector3::Describe(Members<Vector3>& m) { m("x", &Vector3::x)("y", &Vector3::y)("z", &Vector3::z); }
void Vector2Int::Describe(Members<Vector2Int>& m) { m("x", &Vector2Int::x)("y", &Vector2Int::y); }
void Color::Describe(Members<Color>& m) { m("r", &Color::r)("g", &Color::g)("b", &Color::b)("a", &Color::a); }
void Rect::Describe(Members<Rect>& m) {
  m("x", &Rect::x)("y", &Rect::y)("width", &Rect::width)("height", &Rect::height);
}

float MoveTowards(float current, float target, float maxDelta) {
  // copysign points the step at the target: from 10 to 2 by 3 gives 7. From 9 to 10 by 3 lands on
  // 10, without overshooting.
  return std::abs(target - current) <= maxDelta ? target : current + std::copysign(maxDelta, target - current);
}

Vector2 Vector2::Normalized() const {
  const float length = Length();
  // Dividing by a length near zero would blow up rounding noise, or give NaN at zero itself.
  return length > 1e-5f ? *this / length : Vector2{};
}

Vector3 Vector3::Normalized() const {
  const float length = Length();
  return length > 1e-5f ? *this / length : Vector3{};
}

Vector3 MoveTowards(Vector3 current, Vector3 target, float maxDelta) {
  const Vector3 way = target - current;
  const float distance = way.Length();
  // The test for 0 matters when maxDelta is negative: it prevents a division by zero.
  return distance <= maxDelta || distance == 0 ? target : current + way * (maxDelta / distance);
}

float Angle(Vector3 a, Vector3 b) {
  const float lengths = std::sqrt(a.SquaredLength() * b.SquaredLength());
  if (lengths < 1e-15f) return 0;
  // Rounding can push the ratio of parallel vectors just past 1, where acos gives NaN; hence the
  // clamp.
  return std::acos(std::clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) * RADIANS_TO_DEGREES;
}

Quaternion Quaternion::operator*(const Quaternion& o) const {
  return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
          w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
}

// Gives the same as q * v * inverse(q) for a unit quaternion, with two cross products. For 90
// degrees around UP and v = FORWARD, t * w is (1, 0, 0) and the last term (0, 0, -1), so the
// result is RIGHT.
Vector3 Quaternion::operator*(Vector3 v) const {
  const Vector3 axis{x, y, z};
  const Vector3 t = Cross(axis, v) * 2;
  return v + t * w + Cross(axis, t);
}

Quaternion Quaternion::AngleAxis(float degrees, Vector3 axis) {
  // A quaternion holds the half angle: 90 degrees around UP is about (0, 0.707, 0, 0.707).
  const float half = degrees * DEGREES_TO_RADIANS / 2;
  const Vector3 v = axis.Normalized() * std::sin(half);
  return {v.x, v.y, v.z, std::cos(half)};
}

Quaternion Quaternion::Euler(Vector3 degrees) {
  // EulerAngles takes this product apart again, so its formulas depend on this order.
  return AngleAxis(degrees.y, UP) * AngleAxis(degrees.x, RIGHT) * AngleAxis(degrees.z, FORWARD);
}

Vector3 Quaternion::EulerAngles() const {
  const float sine = std::clamp(2 * (w * x - y * z), -1.0f, 1.0f);
  Vector3 radians{std::asin(sine), 0, 0};
  // Looking straight up or down, y and z turn around the same line and can't be told apart. The
  // whole turn goes to y, and z stays 0.
  if (std::abs(sine) > 0.99999f) {
    radians.y = 2 * std::atan2(y, w);
  } else {
    radians.y = std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y));
    radians.z = std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z));
  }
  auto degrees = [](float r) {
    const float d = r * RADIANS_TO_DEGREES;
    // Negative angles move up by a full turn: -30 becomes 330.
    return d < 0 ? d + 360 : d;
  };
  return {degrees(radians.x), degrees(radians.y), degrees(radians.z)};
}

Quaternion Quaternion::LookRotation(Vector3 forward, Vector3 up) {
  const Vector3 f = forward.Normalized();
  if (f == Vector3{}) return {};
  Vector3 r = Cross(up, f).Normalized();
  // `up` is parallel to the direction, so another axis stands in for it: FORWARD if the direction
  // is nearly vertical, else UP. Either way the cross product has a length.
  if (r == Vector3{}) r = Cross(std::abs(f.y) > 0.9f ? FORWARD : UP, f).Normalized();
  const Vector3 u = Cross(f, r);
  // The rotation whose matrix has r, u and f as its columns.
  const float trace = r.x + u.y + f.z;
  // Each branch divides by four times one component of the result, w here, then x, y or z.
  // Choosing one that is well away from zero keeps the division stable. A half turn around UP has
  // trace -1 and takes the y branch, with s = 4 and the result (0, 1, 0, 0).
  if (trace > 0) {
    const float s = std::sqrt(trace + 1) * 2;
    return {(u.z - f.y) / s, (f.x - r.z) / s, (r.y - u.x) / s, s / 4};
  }
  if (r.x > u.y && r.x > f.z) {
    const float s = std::sqrt(1 + r.x - u.y - f.z) * 2;
    return {s / 4, (u.x + r.y) / s, (f.x + r.z) / s, (u.z - f.y) / s};
  }
  if (u.y > f.z) {
    const float s = std::sqrt(1 + u.y - r.x - f.z) * 2;
    return {(u.x + r.y) / s, s / 4, (f.y + u.z) / s, (f.x - r.z) / s};
  }
  const float s = std::sqrt(1 + f.z - r.x - u.y) * 2;
  return {(f.x + r.z) / s, (f.y + u.z) / s, s / 4, (r.y - u.x) / s};
}

Quaternion Slerp(const Quaternion& a, const Quaternion& b, float fraction) {
  const float t = Clamp01(fraction);
  float cosine = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
  // q and -q are the same rotation. Flipping b when the cosine is negative takes the shorter way
  // round.
  const float sign = cosine < 0 ? -1.0f : 1.0f;
  cosine = std::min(std::abs(cosine), 1.0f);
  float ka = 1 - t, kb = t;
  // For nearly equal rotations sin(angle) approaches zero, so the plain linear weights stay; the
  // division by the length below restores unit length.
  if (cosine < 0.9995f) {
    const float angle = std::acos(cosine);
    ka = std::sin((1 - t) * angle) / std::sin(angle);
    kb = std::sin(t * angle) / std::sin(angle);
  }
  kb *= sign;
  const Quaternion q{a.x * ka + b.x * kb, a.y * ka + b.y * kb, a.z * ka + b.z * kb, a.w * ka + b.w * kb};
  const float length = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
  return {q.x / length, q.y / length, q.z / length, q.w / length};
}

Rect Rect::Intersection(const Rect& o) const {
  const Vector2 min{std::max(x, o.x), std::max(y, o.y)};
  const Vector2 max{std::min(Right(), o.Right()), std::min(Top(), o.Top())};
  // Rectangles that are apart give an empty one: spans 0..10 and 20..30 have min 20 and max 10,
  // which is raised to 20, so the width is 0.
  return FromCorners(min, {std::max(min.x, max.x), std::max(min.y, max.y)});
}

Matrix4 Matrix4::operator*(const Matrix4& o) const {
  Matrix4 product;
  for (int column = 0; column < 4; ++column)
    for (int row = 0; row < 4; ++row) {
      float sum = 0;
      for (int i = 0; i < 4; ++i) sum += At(row, i) * o.At(i, column);
      product.At(row, column) = sum;
    }
  return product;
}

Vector4 Matrix4::operator*(const Vector4& v) const {
  auto row = [&](int r) { return At(r, 0) * v.x + At(r, 1) * v.y + At(r, 2) * v.z + At(r, 3) * v.w; };
  return {row(0), row(1), row(2), row(3)};
}

Vector3 Matrix4::TransformPoint(Vector3 p) const {
  const Vector4 v = *this * Vector4{p.x, p.y, p.z, 1};
  // With w = 0 there is nothing to divide by, and the point comes back undivided.
  return v.w == 0 || v.w == 1 ? Vector3{v.x, v.y, v.z} : Vector3{v.x, v.y, v.z} / v.w;
}

Vector3 Matrix4::TransformDirection(Vector3 d) const {
  const Vector4 v = *this * Vector4{d.x, d.y, d.z, 0};
  return {v.x, v.y, v.z};
}

Matrix4 Matrix4::Inverse() const {
  // Gauss-Jordan with the largest pivot of each column.
  double a[4][8];
  // The left half starts as this matrix and the right half as the identity. The steps that turn
  // the left into the identity turn the right into the inverse.
  for (int r = 0; r < 4; ++r)
    for (int c = 0; c < 4; ++c) a[r][c] = At(r, c), a[r][c + 4] = r == c;
  for (int c = 0; c < 4; ++c) {
    int pivot = c;
    for (int r = c + 1; r < 4; ++r)
      if (std::abs(a[r][c]) > std::abs(a[pivot][c])) pivot = r;
    // No row is left with a value in this column, so the matrix has no inverse.
    if (a[pivot][c] == 0) return {};
    for (int i = 0; i < 8; ++i) std::swap(a[c][i], a[pivot][i]);
    const double scale = 1 / a[c][c];
    for (int i = 0; i < 8; ++i) a[c][i] *= scale;
    for (int r = 0; r < 4; ++r) {
      if (r == c) continue;
      // Copied first, since the loop below overwrites a[r][c] on its way.
      const double k = a[r][c];
      for (int i = 0; i < 8; ++i) a[r][i] -= k * a[c][i];
    }
  }
  Matrix4 inverse;
  for (int r = 0; r < 4; ++r)
    for (int c = 0; c < 4; ++c) inverse.At(r, c) = static_cast<float>(a[r][c + 4]);
  return inverse;
}

Matrix4 Matrix4::Transform(Vector3 position, const Quaternion& rotation, Vector3 scale) {
  const Vector3 x = rotation * RIGHT * scale.x, y = rotation * UP * scale.y, z = rotation * FORWARD * scale.z;
  // Each group of four is a column: the scaled and rotated axes, then the position. Points are
  // thus scaled first, then rotated, then moved.
  return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, position.x, position.y, position.z, 1}};
}

Matrix4 Matrix4::Perspective(float verticalDegrees, float aspect, float nearPlane, float farPlane) {
  // The camera looks along +z; depth runs from -1 to 1.
  const float f = 1 / std::tan(verticalDegrees * DEGREES_TO_RADIANS / 2);
  const float depth = farPlane - nearPlane;
  // The lone 1 puts z into w, by which the result is later divided. With near 1 and far 3 the
  // depth is (2z - 3) / z: -1 at z = 1 and 1 at z = 3.
  return {{f / aspect, 0, 0, 0, 0, f, 0, 0, 0, 0, (farPlane + nearPlane) / depth, 1, 0, 0,
           -2 * farPlane * nearPlane / depth, 0}};
}

Matrix4 Matrix4::Orthographic(float left, float right, float bottom, float top, float nearPlane, float farPlane) {
  const float width = right - left, height = top - bottom, depth = farPlane - nearPlane;
  // Maps each range to -1..1, so the two ends of a range must differ. For left 0 and right 800, x
  // becomes x / 400 - 1.
  return {{2 / width, 0, 0, 0, 0, 2 / height, 0, 0, 0, 0, 2 / depth, 0, -(right + left) / width,
           -(top + bottom) / height, -(farPlane + nearPlane) / depth, 1}};
}

Bounds Bounds::Transformed(const Matrix4& transform) const {
  // The infinities of an empty box would turn into NaN below.
  if (Empty()) return {};
  const Vector3 center = transform.TransformPoint(Center()), half = Size() / 2;
  auto reach = [&](int row) {
    // Absolute values add up the furthest reach of any corner without visiting all eight. A box of
    // half size 1 in x and y, turned by 45 degrees around z, reaches 0.707 + 0.707 = 1.414. This
    // holds for transforms without perspective.
    return std::abs(transform.At(row, 0)) * half.x + std::abs(transform.At(row, 1)) * half.y +
           std::abs(transform.At(row, 2)) * half.z;
  };
  const Vector3 extent{reach(0), reach(1), reach(2)};
  return {center - extent, center + extent};
}

Rect BoundingBox(const Matrix4& transform, const Rect& rect) {
  Bounds bounds;
  // Two opposite corners are enough: they make a flat box at z = 0, and Transformed accounts for
  // the other corners.
  bounds.Add(Vector3(rect.Min()));
  bounds.Add(Vector3(rect.Max()));
  bounds = bounds.Transformed(transform);
  return Rect::FromCorners(Vector2(bounds.min), Vector2(bounds.max));
}

}  // namespace engine
