/*
 * Turns lines into flat ribbons of two triangles for each segment, and marks routes that leave a
 * tile. Vertices come in pairs, one for each side of the ribbon, and are relative to the mesh's
 * Translate.
 */
#include "map/shapes/ways.h"

#include <gmock/gmock.h>

#include "core/geo/geotiling.h"
#include "map/data/citydata.h"
#include "map/data/osmroute.h"
#include "map/shapes/utils.h"

namespace corvantis {
namespace {

using engine::Vector2;
using engine::Vector3;
using testing::ElementsAre;
using Line = std::vector<Vector3>;

TEST(Ways, ARibbonLiesAlongItsLine) {
  const auto mesh = Ways::GenerateMesh(Line{{0, 0, 0}, {1, 0, 0}}, {.halfWidth = 0.02f, .vScale = -1}).value();
  EXPECT_EQ(mesh.Translate, Vector3(0.5f, 0, 0));
  EXPECT_THAT(mesh.verts, ElementsAre(Vector3(-0.5f, 0, -0.02f), Vector3(-0.5f, 0, 0.02f), Vector3(0.5f, 0, -0.02f),
                                      Vector3(0.5f, 0, 0.02f)));
  EXPECT_THAT(mesh.indices, ElementsAre(0, 1, 2, 3, 2, 1));
  // The second coordinate grows by 5 for each unit of line, times vScale: 1 × 5 × -1 = -5,
  // whatever the width.
  EXPECT_THAT(mesh.uvs, ElementsAre(Vector2(1, 0), Vector2(0, 0), Vector2(1, -5), Vector2(0, -5)));
  EXPECT_EQ(mesh.Length(), -5);
}

TEST(Ways, SegmentsMeetAtBends) {
  // Only the left half, round a corner to the left.
  const auto mesh = Ways::GenerateMesh(Line{{0, 0, 0}, {4, 0, 0}, {4, 0, 4}}, {.halfWidth = 1, .startX = 0.5f}).value();
  ASSERT_EQ(mesh.verts.size(), 8u);
  for (int vertex : {2, 4}) EXPECT_EQ(mesh.verts[vertex] + mesh.Translate, Vector3(4, 0, 0));
  // At a bend the sideways offsets of both segments are averaged: (0, 0, 1) and (-1, 0, 0) give
  // (-0.5, 0, 0.5), so the neighbours share that edge.
  for (int vertex : {3, 5}) EXPECT_EQ(mesh.verts[vertex] + mesh.Translate, Vector3(3.5f, 0, 0.5f));
  EXPECT_EQ(mesh.Length(), 40);
}

TEST(Ways, LinesWithoutLength) {
  EXPECT_FALSE(Ways::GenerateMesh(Line{}));
  EXPECT_FALSE(Ways::GenerateMesh(Line{{1, 0, 1}}));
  const auto mesh = Ways::GenerateMesh(Line{{1, 0, 1}, {1, 0, 1}}).value();
  // Two equal points still make a mesh, and having no direction must not put NaN into its
  // vertices.
  EXPECT_THAT(mesh.verts, testing::Each(Vector3()));
  EXPECT_EQ(mesh.Length(), 0);
}

TEST(Ways, RoadsThatEndOnOrBeyondTheEdgeAreMarked) {
  const struct {
    std::vector<float> x, y;
    bool before, after;
  } cases[] = {
      {{101, 199}, {399, 301}, false, false}, {{101, 199}, {399, 301}, true, true},
      {{100, 150}, {350, 350}, false, true},  {{150, 150}, {350, 300}, false, true},
      {{150, 250}, {350, 350}, false, true},  {{150, 900, 160}, {350, 900, 350}, false, false},
      {{150, 150}, {401, 350}, false, true},  {{}, {}, false, false},
  };
  for (const auto& c : cases) {
    CityData data;
    OsmRoute& route = *data.highways.emplace_back(std::make_shared<OsmRoute>());
    route.x = c.x, route.y = c.y, route.boundary = c.before;
    // Map y runs against my, so this tile spans y from 300 to 400. Only the first and last points
    // count, and a mark already set stays.
    Ways::MarkBoundaryHighways({.mx = 100, .my = -400}, {.mx = 200, .my = -300}, data);
    EXPECT_EQ(route.boundary, c.after) << &c - cases;
  }
}

TEST(GeometryUtils, CentreAndBounds) {
  // The height is not averaged: of 5 and 1 it is 1.
  EXPECT_EQ(Utils::GetCenter(Line{{0, 5, 0}, {2, 1, 4}}), Vector3(1, 1, 2));
  // The rectangle is taken from x and y, without z.
  EXPECT_EQ(Utils::GetAABB(Line{{1, 2, 9}, {3, -1, 0}}), (engine::Rect{1, -1, 2, 3}));
}

}  // namespace
}  // namespace corvantis
