/*
 * Builds small meshes from shared vertices and checks that the normals depend on the mesh's name
 * and material.
 */
#include "map/shapes/preparedmesh.h"

#include <gmock/gmock.h>

#include "core/math/doublevector3.h"

namespace corvantis {
namespace {

using engine::Vector3;
using testing::ElementsAre;

TEST(PreparedMeshNormals, FollowWhatTheMeshIsMadeOf) {
  // A flat triangle, and one on its edge that stands upright.
  const PreparedMesh::Points verts = {{0, 0, 0}, {0, 0, 1}, {1, 0, 0}, {0, 3, 0}};
  const auto normals = [&](const char* name, const char* material, PreparedMesh::Indices indices) {
    return PreparedMesh::CreateFromArrays(verts, {}, std::move(indices), name, material, {0, 9, 0}, {}).normals;
  };
  const PreparedMesh::Indices both = {0, 1, 2, 0, 1, 3};
  // The cross products are summed without being normalised: (0, 1, 0) and (-3, 0, 0) add up to
  // (-3, 1, 0) at the two shared vertices.
  EXPECT_THAT(normals("House", "brick", both),
              ElementsAre(Vector3{-3, 1, 0}, Vector3{-3, 1, 0}, engine::UP, Vector3{-3, 0, 0}));
  EXPECT_EQ(normals("Land", "Raster", both), PreparedMesh::Points(4, engine::UP));
  EXPECT_EQ(normals("Land", "track", both), normals("House", "brick", both));
  // Moved by the translation, vertex 1 is (0, 9, 1), whose length is √82.
  EXPECT_NEAR(normals("Hill", "Raster", both)[1].z, 1 / std::sqrt(82.0), 1e-6);
  EXPECT_EQ(normals("House", "brick", {0, 1, 1}), PreparedMesh::Points(4, engine::RIGHT)) << "what faces nowhere";
}

}  // namespace
}  // namespace corvantis
