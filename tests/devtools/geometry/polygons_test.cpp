#include "devtools/geometry/polygons.h"

#include <gmock/gmock.h>

#include "core/math/polygonarea.h"
#include "devtools/geometry/blocks.h"

namespace corvantis {
namespace {

using engine::Vector3;
using Polygons::RoofType;

float SurfaceOf(const PreparedMesh& mesh) {
  float area = 0;
  const auto corner = [&](size_t i) { return mesh.verts.at(mesh.indices.at(i)); };
  for (size_t i = 0; i < mesh.indices.size(); i += 3)
    area += PolygonArea::triangleArea(corner(i), corner(i + 1), corner(i + 2));
  return area;
}

TEST(Blocks, AFlatRoofCoversTheOutlineButNotItsYards) {
  std::vector<engine::Vector2> corner{{0, 0}, {4, 0}, {4, 1}, {1, 1}, {1, 4}, {0, 4}};
  for (int direction = 0; direction < 2; ++direction, std::ranges::reverse(corner)) {
    EXPECT_FLOAT_EQ(SurfaceOf(Polygons::GenerateMesh(*Block(corner, 0), PlainMapper())), 7);
    const auto court = Block({{-1, -1}, {5, -1}, {5, 5}, {-1, 5}});
    court->holes = {Block(corner)};
    EXPECT_FLOAT_EQ(SurfaceOf(Polygons::GenerateMesh(*court, PlainMapper())), 36 - 7 + 3 * (24 + 16));
  }
  EXPECT_THAT(Polygons::GenerateMesh(*Oblong(4, 2, 0), PlainMapper()).indices, testing::ElementsAre(0, 1, 2, 0, 2, 3));
  EXPECT_THROW(Polygons::GenerateMesh(*Block({}), PlainMapper()), std::out_of_range);
}

TEST(Blocks, RoofsAndWallsFollowTheConfiguration) {
  const struct {
    Polygons::Config config;
    size_t vertices, triangles;
    float lowest, highest;
  } cases[] = {{{}, 4 + 8, 2 + 8, 0, 3},
               {{.altZero = 1}, 4 + 8, 2 + 8, 1, 3},
               {{.altZero = 3}, 4, 2, 3, 3},
               {{.altZero = 3, .roofType = RoofType::PYRAMID}, 5, 4, 3, 3.01f},
               {{.altZero = 3, .roofType = RoofType::GAMBLED}, 6, 8, 3, 3.05f},
               {{.roofType = RoofType::DOME}, 8, 8, 0, 3},
               {{.twoSidedWalls = true, .roofType = RoofType::NONE}, 8, 16, 0, 3}};
  for (const auto& [config, vertices, triangles, lowest, highest] : cases) {
    const PreparedMesh mesh = Polygons::GenerateMesh(*Oblong(4, 2), PlainMapper(), config);
    EXPECT_EQ(mesh.Translate, Vector3(2, 1, 1));
    EXPECT_EQ(mesh.verts.size(), vertices);
    EXPECT_EQ(mesh.indices.size(), 3 * triangles);
    const auto [low, high] = std::ranges::minmax(mesh.verts, {}, &Vector3::y);
    EXPECT_FLOAT_EQ(low.y, lowest);
    EXPECT_FLOAT_EQ(high.y, highest);
  }
}

TEST(Blocks, TheRidgeRunsAlongTheLongestSide) {
  const PreparedMesh mesh = Polygons::GenerateMesh(*Oblong(2, 6, 0), PlainMapper(), {.roofType = RoofType::GAMBLED});
  EXPECT_THAT(std::span(mesh.verts).last(2), testing::ElementsAre(Vector3(0, 0.05f, 3), Vector3(0, 0.05f, -3)));
}

}  // namespace
}  // namespace corvantis
