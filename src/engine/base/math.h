// Vectors, rotations, colours and rectangles. World space: x east, y up, z north.
// Screen and canvas space: x right, y up, the origin at the bottom left.
#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>

namespace engine {

// Holds the small value types for geometry and colour, with the short operations inline and the
// longer ones in the source. The types are plain values: operators return new ones, and the
// compound assignments are written in terms of them. Comparisons are exact, component by
// component, so results of rounding seldom compare equal. Rotations and matrices compose from
// right to left. Types with a Describe list their fields by name to Members, which is only
// declared here so that includers don't need its header.
template <class T>
class Members;

inline constexpr float PI = std::numbers::pi_v<float>;
inline constexpr float DEGREES_TO_RADIANS = PI / 180.0f;
inline constexpr float RADIANS_TO_DEGREES = 180.0f / PI;

// NaN fails both comparisons and comes back as NaN.
constexpr float Clamp01(float value) { return value < 0 ? 0 : value > 1 ? 1 : value; }
// Clamps the fraction to 0..1.
constexpr float Lerp(float from, float to, float fraction) { return from + (to - from) * Clamp01(fraction); }
// The fraction at which `value` lies between the two, clamped to 0..1; 0 where they are equal.
constexpr float InverseLerp(float from, float to, float value) {
  // `from` may be the larger one: from 10 to 0, the value 2.5 lies at -7.5 / -10 = 0.75.
  return from == to ? 0 : Clamp01((value - from) / (to - from));
}
float MoveTowards(float current, float target, float maxDelta);
// Halves go to the even neighbour.
inline float Round(float value) { return std::nearbyint(value); }
// 2.5 gives 2 and 3.5 gives 4 in the default rounding mode. The value must fit an int, or the cast
// is undefined.
inline int RoundToInt(float value) { return static_cast<int>(std::nearbyint(value)); }

struct Vector2 {
  static constexpr const char* typeName = "Vector2";
  static void Describe(Members<Vector2>& members);
  float x = 0, y = 0;

  constexpr Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
  constexpr Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
  constexpr Vector2 operator-() const { return {-x, -y}; }
  constexpr Vector2 operator*(float k) const { return {x * k, y * k}; }
  // Component by component; the scalar product is Dot.
  constexpr Vector2 operator*(Vector2 o) const { return {x * o.x, y * o.y}; }
  constexpr Vector2 operator/(float k) const { return {x / k, y / k}; }
  constexpr Vector2& operator+=(Vector2 o) { return *this = *this + o; }
  constexpr Vector2& operator-=(Vector2 o) { return *this = *this - o; }
  constexpr Vector2& operator*=(float k) { return *this = *this * k; }
  constexpr bool operator==(const Vector2&) const = default;

  // Saves the root where lengths are only compared with each other or with a squared limit.
  constexpr float SquaredLength() const { return x * x + y * y; }
  float Length() const { return std::sqrt(SquaredLength()); }
  // Zero for vectors too short to have a direction.
  Vector2 Normalized() const;
};

struct Vector3 {
  static constexpr const char* typeName = "Vector3";
  static void Describe(Members<Vector3>& members);
  float x = 0, y = 0, z = 0;

  constexpr Vector3() = default;
  // z may be left out, so {x, y} lies in the plane z = 0.
  constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  constexpr explicit Vector3(Vector2 v) : x(v.x), y(v.y) {}
  // Explicit, because z is lost.
  constexpr explicit operator Vector2() const { return {x, y}; }

  constexpr Vector3 operator+(Vector3 o) const { return {x + o.x, y + o.y, z + o.z}; }
  constexpr Vector3 operator-(Vector3 o) const { return {x - o.x, y - o.y, z - o.z}; }
  constexpr Vector3 operator-() const { return {-x, -y, -z}; }
  constexpr Vector3 operator*(float k) const { return {x * k, y * k, z * k}; }
  constexpr Vector3 operator*(Vector3 o) const { return {x * o.x, y * o.y, z * o.z}; }
  constexpr Vector3 operator/(float k) const { return {x / k, y / k, z / k}; }
  constexpr Vector3& operator+=(Vector3 o) { return *this = *this + o; }
  constexpr Vector3& operator-=(Vector3 o) { return *this = *this - o; }
  constexpr Vector3& operator*=(float k) { return *this = *this * k; }
  constexpr bool operator==(const Vector3&) const = default;

  constexpr float SquaredLength() const { return x * x + y * y + z * z; }
  float Length() const { return std::sqrt(SquaredLength()); }
  Vector3 Normalized() const;
};

constexpr Vector2 operator*(float k, Vector2 v) { return v * k; }
constexpr Vector3 operator*(float k, Vector3 v) { return v * k; }
constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
constexpr float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
// Swapping the arguments flips the sign. Cross(UP, FORWARD) is RIGHT, which LookRotation relies on
// to find its right-hand axis.
constexpr Vector3 Cross(Vector3 a, Vector3 b) {
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Distance(Vector2 a, Vector2 b) { return (a - b).Length(); }
inline float Distance(Vector3 a, Vector3 b) { return (a - b).Length(); }
// The fraction is clamped, so the result doesn't run past either end.
constexpr Vector2 Lerp(Vector2 a, Vector2 b, float fraction) { return a + (b - a) * Clamp01(fraction); }
constexpr Vector3 Lerp(Vector3 a, Vector3 b, float fraction) { return a + (b - a) * Clamp01(fraction); }
Vector3 MoveTowards(Vector3 current, Vector3 target, float maxDelta);
// The angle between two directions in degrees, 0..180.
float Angle(Vector3 a, Vector3 b);

inline constexpr Vector3 UP{0, 1, 0};
inline constexpr Vector3 RIGHT{1, 0, 0};
inline constexpr Vector3 FORWARD{0, 0, 1};

struct Vector2Int {
  static constexpr const char* typeName = "Vector2Int";
  static void Describe(Members<Vector2Int>& members);
  int x = 0, y = 0;
  constexpr Vector2Int operator+(Vector2Int o) const { return {x + o.x, y + o.y}; }
  constexpr Vector2Int operator-(Vector2Int o) const { return {x - o.x, y - o.y}; }
  constexpr bool operator==(const Vector2Int&) const = default;
};

struct Vector4 {
  float x = 0, y = 0, z = 0, w = 0;
  constexpr bool operator==(const Vector4&) const = default;
};

// A rotation. `a * b` turns by b first, then by a.
struct Quaternion {
  // The defaults are the identity, which is why LookRotation can return {} for it.
  float x = 0, y = 0, z = 0, w = 1;

  Quaternion operator*(const Quaternion& o) const;
  // Expects unit length; otherwise the vector is distorted as well as turned.
  Vector3 operator*(Vector3 v) const;
  // Compares components: q and -q turn alike but are unequal here.
  constexpr bool operator==(const Quaternion&) const = default;
  // Negating the axis part inverts only quaternions of unit length, as there is no division by the
  // squared length.
  constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }

  // Degrees; applied around z, then x, then y.
  static Quaternion Euler(Vector3 degrees);
  // The angles are the same rotation but not always those given to Euler, since x is taken from an
  // arcsine: Euler({100, 0, 0}) reads back as about 80, 180, 180.
  Vector3 EulerAngles() const;
  // The axis may have any length that Normalized accepts.
  static Quaternion AngleAxis(float degrees, Vector3 axis);
  // Turns FORWARD to the direction; the identity for a direction of no length.
  static Quaternion LookRotation(Vector3 forward, Vector3 up = UP);
};
// Goes the shorter way round, with the fraction clamped to 0..1, and returns unit length.
Quaternion Slerp(const Quaternion& a, const Quaternion& b, float fraction);

// Four channels of 0..1, not premultiplied.
struct Color {
  static constexpr const char* typeName = "Color";
  static void Describe(Members<Color>& members);
  // Opaque black unless set, unlike CLEAR, whose alpha is 0.
  float r = 0, g = 0, b = 0, a = 1;

  // Tints: alpha is multiplied too, so two halves give a quarter.
  constexpr Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  constexpr bool operator==(const Color&) const = default;
  // 0xRRGGBB.
  static constexpr Color Hex(uint32_t rgb, float alpha = 1) {
    // 0xFF8000 gives r = 1, g = 128 / 255, about 0.502, and b = 0. Bits above the lowest 24 are
    // ignored.
    return {((rgb >> 16) & 255) / 255.0f, ((rgb >> 8) & 255) / 255.0f, (rgb & 255) / 255.0f, alpha};
  }
};
constexpr Color Lerp(const Color& a, const Color& b, float f) {
  return {Lerp(a.r, b.r, f), Lerp(a.g, b.g, f), Lerp(a.b, b.b, f), Lerp(a.a, b.a, f)};
}
inline constexpr Color WHITE{1, 1, 1, 1};
inline constexpr Color BLACK{0, 0, 0, 1};
inline constexpr Color CLEAR{0, 0, 0, 0};

struct Rect {
  static constexpr const char* typeName = "Rect";
  static void Describe(Members<Rect>& members);
  // The corner with the smallest x and y, and the size from there. The tests below assume that
  // neither size is negative.
  float x = 0, y = 0, width = 0, height = 0;

  constexpr float Right() const { return x + width; }
  constexpr float Top() const { return y + height; }
  constexpr Vector2 Min() const { return {x, y}; }
  constexpr Vector2 Max() const { return {x + width, y + height}; }
  constexpr Vector2 Size() const { return {width, height}; }
  constexpr Vector2 Center() const { return {x + width / 2, y + height / 2}; }
  // The right and top edges are outside, so a point on the border of two adjoining rectangles
  // belongs to just one of them.
  constexpr bool Contains(Vector2 p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Top(); }
  // Here shared edges count as inside, so a rectangle contains itself.
  constexpr bool Contains(const Rect& o) const {
    return o.x >= x && o.Right() <= Right() && o.y >= y && o.Top() <= Top();
  }
  // Rectangles that merely touch don't overlap.
  constexpr bool Overlaps(const Rect& o) const { return o.Right() > x && o.x < Right() && o.Top() > y && o.y < Top(); }
  Rect Intersection(const Rect& o) const;
  // Grows on all four sides: by 2, a width of 10 becomes 14. A negative amount shrinks, and past
  // half the size it makes the size negative.
  constexpr Rect Grown(float by) const { return {x - by, y - by, width + 2 * by, height + 2 * by}; }
  constexpr bool operator==(const Rect&) const = default;
  static constexpr Rect FromCorners(Vector2 min, Vector2 max) { return {min.x, min.y, max.x - min.x, max.y - min.y}; }
  static constexpr Rect Around(Vector2 center, Vector2 size) {
    return FromCorners(center - size / 2, center + size / 2);
  }
};

// Column-major, as the graphics card reads it.
struct Matrix4 {
  // The identity. m[12] to m[14] hold the translation.
  float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

  // At(0, 3), the x of the translation, is m[12]. The indices aren't checked and must be 0..3.
  float& At(int row, int column) { return m[column * 4 + row]; }
  float At(int row, int column) const { return m[column * 4 + row]; }
  Matrix4 operator*(const Matrix4& o) const;
  Vector4 operator*(const Vector4& v) const;
  Vector3 TransformPoint(Vector3 p) const;      // divides by w
  Vector3 TransformDirection(Vector3 d) const;  // no translation
  Matrix4 Inverse() const;                      // the identity where there is none

  static Matrix4 Transform(Vector3 position, const Quaternion& rotation, Vector3 scale);
  // Needs 0 < nearPlane < farPlane; the aspect is width divided by height.
  static Matrix4 Perspective(float verticalDegrees, float aspect, float nearPlane, float farPlane);
  static Matrix4 Orthographic(float left, float right, float bottom, float top, float nearPlane, float farPlane);
};

// A box along the axes; empty until a point is added.
struct Bounds {
  // Inside out on purpose: any finite point is below the one and above the other, so the first Add
  // sets both corners to it.
  Vector3 min{INFINITY, INFINITY, INFINITY}, max{-INFINITY, -INFINITY, -INFINITY};

  // One axis is enough, since Add widens all three together.
  constexpr bool Empty() const { return min.x > max.x; }
  // Of an empty box this is NaN, infinity minus infinity, so ask Empty first, as Transformed does.
  constexpr Vector3 Center() const { return (min + max) / 2; }
  constexpr Vector3 Size() const { return Empty() ? Vector3{} : max - min; }
  constexpr void Add(Vector3 p) {
    min = {std::min(min.x, p.x), std::min(min.y, p.y), std::min(min.z, p.z)};
    max = {std::max(max.x, p.x), std::max(max.y, p.y), std::max(max.z, p.z)};
  }
  constexpr bool Contains(Vector3 p) const {
    // All faces are inside, unlike the right and top edges of Rect. An empty box contains nothing.
    return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y && p.z >= min.z && p.z <= max.z;
  }
  // Of the box moved and turned by the transform.
  Bounds Transformed(const Matrix4& transform) const;
};

// What the rectangle covers when it is moved, scaled and turned.
Rect BoundingBox(const Matrix4& transform, const Rect& rect);

struct Ray {
  Vector3 origin, direction;
  // The distance counts in lengths of `direction`, so it is in world units only if that has length
  // 1.
  Vector3 At(float distance) const { return origin + direction * distance; }
};

}  // namespace engine
