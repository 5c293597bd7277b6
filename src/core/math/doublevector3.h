/*
 * Offers vector arithmetic in double precision, with comparison and a hash so that vectors can be
 * keys. Engine vectors turn into it by themselves, while the way back has to be asked for by name,
 * as it loses digits. Operations return new vectors and leave their operands as they are.
 */
#pragma once
#include <algorithm>
#include <cmath>
#include <functional>
#include <string>

#include "engine/base/math.h"

namespace corvantis {

// For normals and directions that single precision would blur.
struct DoubleVector3 {
  // Only declared here, because the type is still incomplete inside its own body; the definitions
  // follow the class.
  static const DoubleVector3 zero, one;

  double x = 0, y = 0, z = 0;

  constexpr DoubleVector3() = default;
  constexpr DoubleVector3(double x, double y, double z) : x(x), y(y), z(z) {}
  // The third component stays 0.
  constexpr DoubleVector3(engine::Vector2 v) : x(v.x), y(v.y) {}
  constexpr DoubleVector3(engine::Vector3 v) : x(v.x), y(v.y), z(v.z) {}
  constexpr engine::Vector3 ToSingleVector() const {
    return {static_cast<float>(x), static_cast<float>(y), static_cast<float>(z)};
  }

  constexpr DoubleVector3 operator+(const DoubleVector3& o) const { return {x + o.x, y + o.y, z + o.z}; }
  constexpr DoubleVector3 operator-(const DoubleVector3& o) const { return {x - o.x, y - o.y, z - o.z}; }
  constexpr DoubleVector3 operator*(double k) const { return {x * k, y * k, z * k}; }
  constexpr DoubleVector3 operator/(double k) const { return {x / k, y / k, z / k}; }
  // Exact, component by component. For computed values AreEqualToTolerance is the one that
  // forgives rounding.
  constexpr bool operator==(const DoubleVector3&) const = default;

  constexpr double sqrMagnitude() const { return x * x + y * y + z * z; }
  double magnitude() const { return std::sqrt(sqrMagnitude()); }
  // Needs a length above 0: the zero vector would give 0 / 0, which is NaN in each component.
  DoubleVector3 normalized() const { return *this / magnitude(); }
  std::string ToString() const;

  // Taken for each component apart, so the result may be neither of the two: {1, 5, 0} and {3, 2,
  // 0} give {1, 2, 0}. With Max it yields the corners of a bounding box.
  static constexpr DoubleVector3 Min(const DoubleVector3& a, const DoubleVector3& b) {
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)};
  }
  static constexpr DoubleVector3 Max(const DoubleVector3& a, const DoubleVector3& b) {
    return {std::max(a.x, b.x), std::max(a.y, b.y), std::max(a.z, b.z)};
  }
  static constexpr double Dot(const DoubleVector3& a, const DoubleVector3& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
  }
  // The order matters: x cross y gives {0, 0, 1}, y cross x gives {0, 0, -1}.
  static constexpr DoubleVector3 Cross(const DoubleVector3& a, const DoubleVector3& b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
  }
  // Goes on beyond both ends.
  static constexpr DoubleVector3 Lerp(const DoubleVector3& from, const DoubleVector3& to, float time) {
    // From 0 to 10, a time of 1.5 gives 15.
    return from + (to - from) * time;
  }
  // Each component within the tolerance, whose upper end is left out.
  static constexpr bool AreEqualToTolerance(const DoubleVector3& a, const DoubleVector3& b, double tol) {
    return EqualToTolerance(a.x, b.x, tol) && EqualToTolerance(a.y, b.y, tol) && EqualToTolerance(a.z, b.z, tol);
  }
  // With b = 1 and a tolerance of 0.5, 0.5 passes and 1.5 doesn't. So swapping a and b can change
  // the answer, and a tolerance of 0 accepts nothing, not even equal values.
  static constexpr bool EqualToTolerance(double a, double b, double tol) { return b - tol <= a && a < b + tol; }
};
constexpr DoubleVector3 operator*(double k, const DoubleVector3& v) { return v * k; }

inline constexpr DoubleVector3 DoubleVector3::zero{};
inline constexpr DoubleVector3 DoubleVector3::one{1, 1, 1};

}  // namespace corvantis

template <>
struct std::hash<corvantis::DoubleVector3> {
  size_t operator()(const corvantis::DoubleVector3& v) const {
    constexpr std::hash<double> hash;
    // The shifts differ so that the same numbers in another order, such as x and y swapped, don't
    // simply cancel into one hash.
    return (hash(v.x) << 1) ^ hash(v.y) ^ (hash(v.z) >> 1);
  }
};
