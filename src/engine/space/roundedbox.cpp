/*
 * RoundedBox shares one mesh among all who ask for the same size and radii, and builds it anew
 * once nobody holds it. MakeRoundedBox lays rings of points over a ball from top to bottom and
 * pushes each eighth out to its corner. JoinRings ties neighbouring rings together, and the
 * stretched triangles between the eighths become the flat sides.
 */
#include "engine/space/roundedbox.h"

#include <array>
#include <map>

#include "engine/graphics/mesh.h"

namespace engine {
namespace {

// Never 0, since the normals are divided by the radii.
constexpr float LEAST_RADIUS = 0.0005f;
constexpr float SMALL_RADIUS = 0.035f;  // below it, few steps look round

uint32_t PackNormal(Vector3 normal) {
  // Maps -1 to 0, 0 to 127 and 1 to 254; the normal travels in the vertex colour.
  const auto channel = [](float value) { return static_cast<uint32_t>(RoundToInt((value + 1) * 127)); };
  return channel(normal.x) | channel(normal.y) << 8 | channel(normal.z) << 16 | 255u << 24;
}

// A ball is cut into eighths, which move apart: each quarter turn has vertices at both of its ends.
struct Meridian {
  float sine, cosine;
  Vector2 side;  // the signs of both in its quarter
};

std::vector<Meridian> Quarters(int quarters, int steps) {
  std::vector<Meridian> all;
  for (int quarter = 0; quarter < quarters; ++quarter)
    for (int step = 0; step <= steps; ++step) {
      const float angle = (quarter + static_cast<float>(step) / steps) * PI / 2;
      // The signs come from the quarter, not from sine and cosine, which are about 0 just where
      // two quarters meet and could not tell them apart.
      all.push_back({std::sin(angle), std::cos(angle), {quarter < 2 ? 1.0f : -1.0f, quarter % 3 == 0 ? 1.0f : -1.0f}});
    }
  return all;
}

void JoinRings(Mesh& mesh, uint32_t ring) {
  const auto count = static_cast<uint32_t>(mesh.positions.size());
  for (uint32_t at = 0; at + ring < count; ++at) {
    // The last point of a ring joins its first: in rings of 24, 47 is followed by 24.
    const uint32_t next = at - at % ring + (at + 1) % ring;
    mesh.indices.insert(mesh.indices.end(), {at, next, at + ring, next, next + ring, at + ring});
  }
  // The poles have become the flat top and bottom.
  for (const uint32_t first : {0u, count - ring}) {
    // At the poles all points of a quarter fall together, so the first of each will do: 0, 6, 12
    // and 18 in a ring of 24.
    const auto corner = [&](uint32_t index) { return first + index * ring / 4; };
    mesh.indices.insert(mesh.indices.end(), {corner(0), corner(1), corner(2), corner(0), corner(2), corner(3)});
  }
}

std::shared_ptr<Mesh> MakeRoundedBox(Vector3 half, Vector3 radii) {
  const float largest = std::max({radii.x, radii.y, radii.z});
  // A largest radius of 0.02 takes 2 steps: 12 points in each of 6 rings, 72 vertices.
  const int steps = largest <= LEAST_RADIUS ? 1 : largest < SMALL_RADIUS ? 2 : largest < 0.5f ? 5 : 14;
  const std::vector<Meridian> around = Quarters(4, steps);
  auto mesh = std::make_shared<Mesh>();
  for (const Meridian& down : Quarters(2, std::min(steps, 5)))
    for (const Meridian& turn : around) {
      const Vector3 ball{down.sine * turn.sine, down.cosine, down.sine * turn.cosine};
      mesh->positions.push_back(ball * radii + (half - radii) * Vector3{turn.side.x, down.side.y, turn.side.y});
      // Dividing by the radii gives the true normal when they differ; the ball's own direction
      // would lean wrongly.
      mesh->colors.push_back(PackNormal(Vector3{ball.x / radii.x, ball.y / radii.y, ball.z / radii.z}.Normalized()));
    }
  JoinRings(*mesh, static_cast<uint32_t>(around.size()));
  mesh->Changed();
  return mesh;
}

}  // namespace

std::shared_ptr<Mesh> RoundedBox(Vector3 size, Vector3 radii) {
  static std::map<std::array<float, 6>, std::weak_ptr<Mesh>> made;
  std::weak_ptr<Mesh>& known = made[{size.x, size.y, size.z, radii.x, radii.y, radii.z}];
  if (auto mesh = known.lock()) return mesh;
  const Vector3 half = size / 2;
  // More than half the size would make opposite corners cross: at a size of 0.1, a radius of 0.08
  // becomes 0.05.
  const auto fit = [](float radius, float most) { return std::max(std::min(radius, most), LEAST_RADIUS); };
  auto mesh = MakeRoundedBox(half, {fit(radii.x, half.x), fit(radii.y, half.y), fit(radii.z, half.z)});
  known = mesh;
  // Must follow the assignment: until then this entry counts as expired too, and erasing it would
  // leave `known` dangling.
  std::erase_if(made, [](const auto& entry) { return entry.second.expired(); });
  return mesh;
}

}  // namespace engine
