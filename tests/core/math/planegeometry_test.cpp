/*
 * Pins down the plane geometry helpers with small shapes whose results can be worked out by hand.
 * The cases share one helper for squares and otherwise build their own input, so they can run in
 * any order. Points on the ground are given as x and z of a Vector3, and y is mostly set to show
 * that height is ignored. Random functions get their numbers from lists through a callback, which
 * makes their results exact.
 */
#include <gmock/gmock.h>

#include "core/math/ccvorcv.h"
#include "core/math/doublevector3.h"
#include "core/math/earclipper.h"
#include "core/math/fivepointdistribution.h"
#include "core/math/math2d.h"
#include "core/math/math3d.h"
#include "core/math/mathutils.h"
#include "core/math/polygon.h"
#include "core/math/polygonarea.h"
#include "core/math/triutils.h"
#include "engine/graphics/mesh.h"
#include "support/logrecord.h"

namespace corvantis {
namespace {

using engine::Vector2;
using engine::Vector3;
using testing::ElementsAre;

// The corners go up, right and down again, clockwise with y pointing up. Outer squares and holes
// built with it therefore run the same way.
std::vector<Vector2> Square(Vector2 min, float size) {
  return {min, {min.x, min.y + size}, {min.x + size, min.y + size}, {min.x + size, min.y}};
}

TEST(Math2d, DistanceToASegment) {
  EXPECT_FLOAT_EQ(Math2d::PointLineDistance({5, 5}, {0, 0}, {10, 0}), 5);
  // The nearest place is the end at the origin, so the distance is that of a 3-4-5 triangle.
  // Measured to the endless line it would be 4.
  EXPECT_FLOAT_EQ(Math2d::PointLineDistance({-3, 4}, {0, 0}, {10, 0}), 5);
  // A segment without length counts as a point. Dividing by its length would give NaN.
  EXPECT_FLOAT_EQ(Math2d::PointLineDistance({3, 4}, {0, 0}, {0, 0}), 5);
  EXPECT_EQ(Math3d::ProjectPointOnLineSegment({0, 0, 0}, {10, 0, 0}, {4, 3, 2}), (Vector3{4, 0, 0}));
  // 14 lies beyond the end and is held at 10, while 4 in the line above stays as it is.
  EXPECT_EQ(Math3d::ProjectPointOnLineSegment({0, 0, 0}, {10, 0, 0}, {14, 3, 2}), (Vector3{10, 0, 0}));
  EXPECT_EQ(Math3d::ProjectPointOnLineSegment({1, 1, 1}, {1, 1, 1}, {4, 3, 2}), (Vector3{1, 1, 1}));
}

TEST(Math2d, CurvesLosePointsWithinTheTolerance) {
  const std::vector<Vector2> bend{{0, 0}, {1, 0.1f}, {2, 0}};
  // The middle point strays 0.1 from the line between the ends: within 0.2, so it goes, but
  // outside 0.05, so it stays in the next check.
  EXPECT_THAT(Math2d::SimplifyCurvePoints(bend, 0.2f), ElementsAre(bend[0], bend[2]));
  EXPECT_EQ(Math2d::SimplifyCurvePoints(bend, 0.05f), bend);
  const std::vector<Vector2> straight{{0, 0}, {1, 0}, {2, 0}};
  EXPECT_THAT(Math2d::SimplifyCurvePoints(straight, 0), ElementsAre(straight[0], straight[2]));
  // A negative tolerance switches the simplification off. Even a point lying exactly on the line
  // stays, which a tolerance of 0 removes.
  EXPECT_EQ(Math2d::SimplifyCurvePoints(straight, -1), straight);
  // Both ends lie in the same place, and still two points come back.
  EXPECT_THAT(Math2d::SimplifyCurvePoints({{0, 0}, {0, 0.1f}, {0, 0}}, 1), ElementsAre(bend[0], bend[0]));
  // A closed ring comes back open.
  const std::vector<Vector2> ring{{0, 0}, {0, 5}, {0, 10}, {10, 10}, {10, 0}, {0, 0}};
  // (0, 5) goes because it lies on a side, and the last point because it repeats the first, which
  // leaves four of six.
  EXPECT_THAT(Math2d::SimplifyCurvePoints(ring, 0.1f), ElementsAre(ring[0], ring[2], ring[3], ring[4]));
}

TEST(Math2d, OnlyHugeOutlinesAreThinned) {
  std::vector<Vector3> circle;
  for (int i = 0; i < 20000; ++i) {
    // Neighbouring points are about 0.03 apart. A chord that strays 0.001 from this circle is
    // about 0.89 long, so a ring that keeps to such a distance needs some 700 points, hence the
    // lower bound of 500 below.
    const float angle = static_cast<float>(i) * 2 * engine::PI / 20000;
    circle.push_back({100 * std::cos(angle), 3, 100 * std::sin(angle)});
  }
  const std::vector<Vector3> half(circle.begin(), circle.begin() + 10000);
  // 10000 points are too few for thinning to set in. The outline comes back untouched, with its
  // height of 3, whereas the thinned one below has lost it.
  EXPECT_EQ(Math2d::RecursiveSimplification(half, 0.001f), half);
  EXPECT_EQ(Math2d::RecursiveSimplification(circle, 0), circle);
  const auto thinned = Math2d::RecursiveSimplification(circle, 0.001f);
  EXPECT_LT(thinned.size(), 16000u);
  EXPECT_GT(thinned.size(), 500u);
  for (Vector3 p : thinned) EXPECT_EQ(p.y, 0);
}

TEST(Math2d, TheFirstOfTheFarthestPointsOfACurve) {
  const std::vector<Vector2> curve{{0, 0}, {1, 2}, {2, -3}, {3, 3}, {4, 0}};
  // The points 2 and 3 are both 3 away from the line between the ends, on opposite sides. The sign
  // doesn't count and the earlier one wins.
  EXPECT_EQ(Math2d::GetFarthestPoint(curve).Index, 2);
  EXPECT_EQ(Math2d::GetFarthestPoint(curve).Distance, 3);
  EXPECT_EQ(Math2d::GetFarthestPoint(std::vector<Vector2>{{0, 0}, {1, 0}, {2, 0}}).Index, 0);
  EXPECT_EQ(Math2d::GetFarthestPoint({}).Distance, 0);
}

TEST(Math2d, BoxesThatTouchDontIntersect) {
  // A box is given as the lower and upper bound of one axis, then of the other. These two share
  // the edge at 1 and no area.
  EXPECT_FALSE(Math2d::BboxBboxIntersection({0, 1, 0, 1}, {1, 2, 0, 1}));
  EXPECT_TRUE(Math2d::BboxBboxIntersection({0, 1, 0, 1}, {0.5f, 2, 0.5f, 2}));
}

TEST(Math2d, KeysOfPositions) {
  // 1.26 and -3.3 go to the nearest halves, 1.5 and -3.5. The first counts 100000 times and the
  // second 10 times, and the height of 9 leaves no trace.
  EXPECT_EQ(Math2d::GetPlaneIndex({1.26f, 9, -3.3f}), 150000 - 35);
  EXPECT_EQ(Math2d::GetPlaneIndex({0.25f, 9, 0.25f}), 50005);
  // Infinity and NaN have no integer to be converted to, so such a position gets the key 0.
  EXPECT_EQ(Math2d::GetPlaneIndex({INFINITY, 0, NAN}), 0);
  EXPECT_EQ(Math2d::GetPlaneIndex({25, 9, -7}, 10), 200000);
  EXPECT_EQ(Math2d::GetPlaneIndex({-1, 9, 1}, 10), -100001);
}

TEST(Math2d, PlaceOfACanvasPointOnATarget) {
  // The point is at (75, 25) on the canvas. That is 25 of 50 across the target and 0 of 25 along
  // its other side.
  EXPECT_EQ(Math2d::GetRelativeTexCoord({0, 0, 100, 50}, {50, 25, 50, 25}, {0.75f, 0.5f}), (Vector2{0.5f, 0}));
}

TEST(MathUtils, ComparesAndRemaps) {
  // The tolerance is held against the squared distance: 0.1 squared is 0.01 and passes 0.02, 0.2
  // squared is 0.04 and doesn't.
  EXPECT_TRUE(MathUtils::CompareVector3({0, 0, 0}, {0.1f, 0, 0}, 0.02f));
  EXPECT_FALSE(MathUtils::CompareVector3({0, 0, 0}, {0.2f, 0, 0}, 0.02f));
  EXPECT_FLOAT_EQ(MathUtils::Remap(5, 0, 10, 100, 200), 150);
  // Values outside the source range are carried on along the same line instead of being held at
  // its end.
  EXPECT_FLOAT_EQ(MathUtils::Remap(20, 0, 10, 100, 200), 300);
}

TEST(Polygon, HolesAndFurtherParts) {
  // A square with a hole, whatever way its rings run, and a small one beside it.
  const Polygon area{{Square({0, 0}, 10), Square({4, 4}, 2), Square({20, 0}, 2)}};
  EXPECT_TRUE(area.Contains({1, 1}));
  EXPECT_TRUE(area.Contains({0, 5})) << "its border belongs to it";
  EXPECT_FALSE(area.Contains({5, 5}));
  EXPECT_TRUE(area.Contains({21, 1}));
  // This place is within the bounds of the whole but in the gap between the two parts.
  EXPECT_FALSE(area.Contains({15, 1}));
  EXPECT_EQ(area.Bounds(), (engine::Rect{0, 0, 22, 10}));
  EXPECT_NEAR(area.Area(), 100 - 4 + 4, 1e-3);
  // Each ring weighs in with its area, the hole negatively: x is (500 - 20 + 84) / 100 = 5.64.
  const Vector2 center = area.Centroid();
  EXPECT_NEAR(center.x, (100 * 5 - 4 * 5 + 4 * 21) / 100.0, 1e-3);
  EXPECT_NEAR(center.y, (100 * 5 - 4 * 5 + 4 * 1) / 100.0, 1e-3);

  EXPECT_TRUE(Math2d::PolygonPolygonIntersection(area, {{Square({9, 9}, 5)}}));
  // The square fills 11 to 16 of the gap. It overlaps the common bounds, so comparing those alone
  // would wrongly report a hit.
  EXPECT_FALSE(Math2d::PolygonPolygonIntersection(area, {{Square({11, 0}, 5)}}));

  EXPECT_FALSE(Polygon().Contains({0, 0}));
  EXPECT_EQ(Polygon().Area(), 0);
  // Without any area there is nothing to divide by, and the centre falls back to the origin.
  EXPECT_EQ(Polygon().Centroid(), Vector2{});
}

TEST(Polygon, GrowsWithSharpCorners) {
  const Polygon grown = Polygon{{Square({0, 0}, 10), Square({4, 4}, 2)}}.Offset(0.5f);
  // The outer square grows to 11 by 11 while the hole shrinks from 2 by 2 to 1 by 1.
  EXPECT_NEAR(grown.Area(), 11 * 11 - 1, 1e-3);
  // This is about 0.57 from the old corner, farther than the offset, so a rounded corner would
  // leave it out.
  EXPECT_TRUE(grown.Contains({-0.4f, -0.4f}));
  EXPECT_TRUE(grown.Contains({4.4f, 5}));
}

TEST(EarClipper, CoversOutlinesThatRunClockwise) {
  EXPECT_THAT(EarClipper::Triangulate(std::vector<Vector3>{{0, 0, 0}, {1, 0, 0}}), ElementsAre());
  const std::vector<Vector3> square{{0, 0, 0}, {0, 0, 1}, {1, 0, 1}, {1, 0, 0}};
  EXPECT_THAT(EarClipper::Triangulate(std::span(square).first(3)), ElementsAre(2, 1, 0));
  const std::vector<Vector3> backwards(square.rbegin(), square.rend());
  // An outline that runs the wrong way doesn't fail. It yields a single triangle instead of the
  // two that cover the square.
  EXPECT_THAT(EarClipper::Triangulate(backwards), ElementsAre(2, 1, 0));

  // An L with a corner in the middle of a side, and a comb.
  const std::vector<Vector3> ell{{0, 0, 0}, {0, 0, 2}, {1, 0, 2}, {1, 0, 1}, {2, 0, 1}, {2, 0, 0}, {1, 0, 0}};
  std::vector<Vector3> comb{{0, 0, -1}};
  for (float x = 0; x < 20; ++x) comb.insert(comb.end(), {{x, 0, 0}, {x + 0.5f, 0, 5}});
  comb.insert(comb.end(), {{20, 0, 0}, {20, 0, -1}});
  // The comb is a strip of 20 by 1 with 20 teeth of area 2.5 each.
  for (const auto& [outline, area] : {std::pair{square, 1.0f}, {ell, 3.0f}, {comb, 20 + 50.0f}}) {
    const std::vector<int> triangles = EarClipper::Triangulate(outline);
    // Cutting n points into ears takes n - 2 triangles, even where a corner lies on a straight
    // side. Together with the summed area this rules out gaps and overlaps.
    ASSERT_EQ(triangles.size(), (outline.size() - 2) * 3);
    float covered = 0;
    for (size_t i = 0; i < triangles.size(); i += 3)
      covered += PolygonArea::triangleArea(outline[triangles[i]], outline[triangles[i + 1]], outline[triangles[i + 2]]);
    EXPECT_NEAR(covered, area, 1e-3);
  }
}

TEST(PolygonArea, SumsTheTrianglesThatAreWhole) {
  struct Shape {
    int64_t id = 7;
    std::vector<Vector3> worldCoordinates;
    std::vector<int> tri = {};
    std::vector<std::shared_ptr<Shape>> holes = {};
  };
  const auto hole = std::make_shared<Shape>(Shape{.worldCoordinates = {{0, 0, 4}}});
  // Indices run on from the outline into the holes, so 3 is the first point of the hole and the
  // second triangle has an area of 4. The 0 at the end starts a triangle that is never completed
  // and is left out.
  Shape shape{.worldCoordinates = {{0, 0, 0}, {2, 0, 0}, {2, 0, 1}}, .tri = {0, 1, 2, 0, 1, 3, 0}, .holes = {hole}};
  EXPECT_FLOAT_EQ(PolygonArea::polygonArea(shape), 1 + 4);

  const LogRecord log;
  // Outline and hole have four points together, so 4 is out of range. That triangle is skipped and
  // logged, and the other still counts.
  shape.tri[5] = 4;
  EXPECT_FLOAT_EQ(PolygonArea::polygonArea(shape), 1);
  shape.holes.clear();
  shape.tri[5] = -1;
  EXPECT_FLOAT_EQ(PolygonArea::polygonArea(shape), 1);
  ASSERT_EQ(log.lines.size(), 2u);
  EXPECT_THAT(log.lines[0], testing::HasSubstr("Cannot find point in triangulation for 7"));
  EXPECT_THAT(log.lines[1], testing::HasSubstr("Cannot find point in triangulation (no holes) for 7"));
}

TEST(PolygonArea, RandomPlacesFollowTheStream) {
  const std::vector<Vector3> points{{0, 0, 0}, {0, 0, 1}, {1, 0, 0}, {4, 0, 0}, {4, 0, 3}, {7, 0, 0}};
  const std::vector<int> triangles{0, 1, 2, 3, 4, 5};  // areas 0.5 and 4.5
  // The first number picks the triangle by its share of the area, the next two weigh its third and
  // second corner. With 5 in all, 0.05 stands for 0.25 and falls into the first triangle, 0.2
  // stands for 1 and falls into the second.
  auto place = [&](std::vector<float> numbers) {
    auto next = numbers.begin();
    return PolygonArea::randomFromArea(points, triangles, 1, [&] { return *next++; }).at(0);
  };
  EXPECT_EQ(place({0.05f, 0, 0}), points[0]);
  EXPECT_EQ(place({0.05f, 1, 0}), points[2]);
  EXPECT_EQ(place({0.2f, 0, 1}), points[4]);
  // A draw of exactly 1 must still find the last triangle.
  EXPECT_EQ(place({1, 0, 0}), points[3]);
  EXPECT_TRUE(PolygonArea::randomFromArea(points, {}, 3, [] { return 0.0f; }).empty());
}

TEST(Math2d, TheWayARingRuns) {
  const std::vector<float> lat{53, 53, 54}, lon{13, 14, 14};  // east, then north
  // East and then north is a left turn, counterclockwise with north up. Swapping the axes mirrors
  // the ring and turns its direction round.
  EXPECT_TRUE(CCVorCV::IsCV(lat, lon));
  EXPECT_FALSE(CCVorCV::IsCV(lon, lat));
  EXPECT_FALSE(CCVorCV::IsCV({}, {}));
}

TEST(TriUtils, TheFirstOfTheBiggestTrianglesGivesTheCentre) {
  engine::Mesh mesh;
  mesh.positions = {{0, 0, 0}, {1, 0, 0}, {0, 1, 9}, {3, 0, 0}, {0, 6, 0}, {-3, 0, 0}};
  // The last two triangles both have an area of 9 but run in opposite directions, so size is
  // compared without its sign. The centre of the first is (1, 2), and its second coordinate comes
  // back as z.
  mesh.indices = {0, 1, 2, 0, 4, 3, 0, 4, 5};
  const auto [a, b, c] = TriUtils::FindBiggestTriangleXY(mesh);
  EXPECT_EQ(TriUtils::MeshTriangleCenterXY(a, b, c), Vector3(1, 0, 2));
}

TEST(DoubleVector3, KeepsWhatSinglePrecisionLoses) {
  // Single precision has steps of 64 around 1e9, so the 1 would vanish there.
  const DoubleVector3 far(1e9, 0, 0), east = far + DoubleVector3(1, 0, 0) - far;
  EXPECT_EQ(DoubleVector3::Cross(east, {0, 3, 4}).normalized(), DoubleVector3(0, -0.8, 0.6));
  // A factor of 2 goes beyond the second point: 1 + 2 * (2 - 1) = 3.
  EXPECT_EQ(DoubleVector3::Lerp(east, {2, 0.25, 0}, 2).ToString(), "3,0.5,0");
  EXPECT_TRUE(DoubleVector3::AreEqualToTolerance(DoubleVector3::zero, DoubleVector3::one, 1));
  EXPECT_FALSE(DoubleVector3::AreEqualToTolerance(DoubleVector3::one, DoubleVector3::zero, 1));
}

TEST(FivePointDistribution, TheFirstDrawChoosesTheBandAndTheSecondThePlaceInIt) {
  // Two draws and the value expected from them. After a first draw of 0.5 the second leads from
  // 45, halfway between 40 and 50, to 60, halfway between 50 and 70.
  const std::array<float, 3> cases[] = {{0, 1, 50}, {0.5f, 0, 45}, {0.5f, 1, 60}, {0.75f, 0, 25}, {1, 1, 100}};
  for (const auto& draws : cases) {
    const FivePointDistribution distribution([&, next = 0]() mutable { return draws[next++]; });
    EXPECT_EQ(distribution.GetValue(100, 70, 50, 40, 0), draws[2]);
  }
}

}  // namespace
}  // namespace corvantis
