// Lets Boost.Geometry work on the engine's vectors. For source files: it is slow to compile.
#pragma once
#define BOOST_ALLOW_DEPRECATED_HEADERS  // one that Boost.Geometry itself still includes
#include <boost/geometry.hpp>
#include <boost/geometry/geometries/register/point.hpp>
#include <boost/geometry/geometries/register/ring.hpp>
#include <vector>

#include "engine/base/math.h"

BOOST_GEOMETRY_REGISTER_POINT_2D(engine::Vector2, float, boost::geometry::cs::cartesian, x, y)
BOOST_GEOMETRY_REGISTER_POINT_3D(engine::Vector3, float, boost::geometry::cs::cartesian, x, y, z)
BOOST_GEOMETRY_REGISTER_RING(std::vector<engine::Vector2>)

// Our rings don't repeat their first point.
template <>
struct boost::geometry::traits::closure<std::vector<engine::Vector2>> {
  static constexpr closure_selector value = open;
};
