/*
 * Checks Touch and Cast for blocks, prisms and balls against slow but simple reckonings. Random
 * bodies come from a seeded source; Nearest and Gap tell how far apart they are, and a march along
 * a ray tells where it enters. AsPrism gives a box in another form, which must get the same
 * answers. Far and notched bodies have cases with numbers worked out by hand.
 */
#include "engine/physics/shape.h"

#include <gtest/gtest.h>

#include "engine/base/chance.h"

namespace engine {
namespace {

class Shapes : public testing::Test {
 protected:
  float Number(float from, float to) { return from + (to - from) * random.Value(); }
  // Braces fix the order of the three draws, so the seed settles which number becomes x, y and z.
  Vector3 Vector(float reach) { return {Number(-reach, reach), Number(-reach, reach), Number(-reach, reach)}; }
  Quaternion Rotation() { return Quaternion::AngleAxis(Number(0, 360), Vector(1).Normalized()); }
  // The sides are at least 0.1 long, so From has a body to give and its result can be
  // dereferenced.
  Block Box() {
    const Vector3 size{Number(0.1f, 3), Number(0.1f, 3), Number(0.1f, 3)};
    return *Block::From(Matrix4::Transform(Vector(3), Rotation(), size), {}, {1, 1, 1});
  }

  // The point of the box that is nearest to another point.
  static Vector3 Nearest(const Block& box, Vector3 point) {
    // With a half size of 0.5, a local x of 2 is clamped to 0.5. A point inside the box stays
    // where it is, so its distance comes out as zero.
    const Vector3 local = box.ToLocal(point);
    return box.center + box.axes[0] * std::clamp(local.x, -box.half[0], box.half[0]) +
           box.axes[1] * std::clamp(local.y, -box.half[1], box.half[1]) +
           box.axes[2] * std::clamp(local.z, -box.half[2], box.half[2]);
  }
  // Going to and fro between two boxes ends where they are nearest to each other.
  static float Gap(const Block& a, const Block& b) {
    // This works because boxes are convex: no step to a nearest point can widen the distance.
    Vector3 point = a.center, other;
    for (int i = 0; i < 3000; ++i) other = Nearest(b, point), point = Nearest(a, other);
    return Distance(point, other);
  }
  // The same body as an outline with a height.
  static Prism AsPrism(const Block& box) {
    const float x = box.half[0], y = box.half[1];
    return {box, {{-x, -y}, {x, -y}, {x, y}, {-x, y}}};
  }

  // Every test gets a fixture of its own and so starts the same sequence anew.
  SeededRandom random{7};
};

TEST_F(Shapes, TurnedBoxesTouchExactlyWhenThereIsNoGap) {
  int touching = 0;
  for (int i = 0; i < 400; ++i) {
    const Block a = Box(), b = Box();
    const float gap = Gap(a, b);
    if (gap > 1e-4f && gap < 0.02f) continue;  // the way to and fro is slow for these
    // With the doubtful gaps skipped, the rest are at most 0.0001 or at least 0.02, and 0.01 parts
    // the two groups.
    EXPECT_EQ(Touch(a, b), gap < 0.01f) << i;
    EXPECT_EQ(Touch(a, AsPrism(b)), gap < 0.01f) << i;
    touching += gap < 0.01f;
  }
  // Both answers must have come up often, or the loop would have shown little.
  EXPECT_GT(touching, 50);
  EXPECT_LT(touching, 350);
}

TEST_F(Shapes, BallsTouchBoxesAsFarAsTheyReach) {
  for (int i = 0; i < 400; ++i) {
    const Block box = Box();
    const Vector3 center = Vector(4);
    const float gap = Distance(center, Nearest(box, center));
    // A gap of 2 gives radii of 1.979 and 2.021, just short and just enough. If the center lies in
    // the box the gap is 0: the first radius is negative and skipped, and the second must touch.
    for (const float radius : {gap * 0.99f - 0.001f, gap * 1.01f + 0.001f}) {
      if (radius < 0) continue;
      EXPECT_EQ(Touch(Ball{center, radius}, box), radius > gap) << i;
      EXPECT_EQ(Touch(AsPrism(box), Ball{center, radius}), radius > gap) << i;
    }
  }
}

TEST_F(Shapes, RaysMeetTheFirstPointOfTheBody) {
  int met = 0;
  for (int i = 0; i < 600; ++i) {
    const Block box = Box();
    const Vector3 start = Vector(5);
    const Ray ray{start, (box.center + Vector(2) - start).Normalized()};
    const ColliderShape bodies[] = {box, AsPrism(box), Ball{box.center, box.half[0]}};
    for (const ColliderShape& body : bodies) {
      const auto inside = [&](float distance) { return Touch(Ball{ray.At(distance), 0}, body); };
      const auto distance = Cast(ray, body);
      met += distance.has_value();
      // Steps of 0.01 find the way in at most about one step late. A start inside the body leaves
      // this at 0, and then no hit is expected.
      float first = 0;
      while (first < 15 && !inside(first)) first += 0.01f;
      if (first == 0) {
        EXPECT_FALSE(distance) << "starts inside";
      } else if (distance) {
        // Just before the hit the ray must be outside, and the hit may not lie behind the first
        // step that was inside. Together the two pin down the entry.
        EXPECT_FALSE(inside(*distance - 0.001f)) << i;
        EXPECT_LE(*distance, first + 0.001f) << i;
      } else {
        EXPECT_GE(first, 15) << i;
      }
    }
  }
  EXPECT_GT(met, 100);
}

// A small ball seen from a high camera: single precision must not lose it.
TEST_F(Shapes, RaysMeetSmallThingsFarAway) {
  // The squared distance is about 810200, where neighboring floats lie 0.0625 apart. The squared
  // radius is 0.0025 and would vanish beside it.
  const Ball ball{{400, 0, -300}, 0.05f};
  const Vector3 start{390, 900, -310};
  const Ray ray{start, (ball.center - start).Normalized()};
  EXPECT_NEAR(Cast(ray, ball).value_or(0), Distance(start, ball.center) - 0.05f, 0.001f);
  EXPECT_FALSE(Cast(Ray{start + Vector3{0.06f, 0, 0}, ray.direction}, ball));
}

TEST_F(Shapes, OutlinesKeepTheirNotches) {
  // A horseshoe, open to the top.
  const Prism shoe{*Block::From({}, {}, {6, 6, 2}),
                   {{-3, -3}, {3, -3}, {3, 3}, {1, 3}, {1, -1}, {-1, -1}, {-1, 3}, {-3, 3}}};
  // Standing on its edge, the box reaches 0.71 to each side, and the notch leaves it 1. A test
  // against the hull of the outline would wrongly see a touch.
  const Block box =
      *Block::From(Matrix4::Transform({0, 1, 0}, Quaternion::Euler({0, 0, 45}), {1, 1, 1}), {}, {1, 1, 1});
  EXPECT_FALSE(Touch(box, shoe));
  EXPECT_FALSE(Touch(Ball{{0, 1, 0}, 0.9f}, shoe));
  EXPECT_TRUE(Touch(Ball{{0, 1, 0}, 1.1f}, shoe));
  EXPECT_TRUE(Touch(*Block::From({}, {0, 1, 0}, {2.2f, 0.1f, 0.1f}), shoe));
  EXPECT_FALSE(Cast(Ray{{0, 1, 5}, {0, 0, -1}}, shoe));
  EXPECT_FLOAT_EQ(Cast(Ray{{0, 1, 0}, {1, 0, 0}}, shoe).value_or(0), 1);  // from the notch into its side
  // The right leg spans x from 1 to 3 and its front is at z = 1, which is 4 from the start.
  EXPECT_FLOAT_EQ(Cast(Ray{{2, 0, 5}, {0, 0, -1}}, shoe).value_or(0), 4);
}

}  // namespace
}  // namespace engine
