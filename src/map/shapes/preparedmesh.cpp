/*
 * Puts bare arrays together into a mesh with a normal for each vertex, and copies its geometry
 * into an engine mesh. CreateFromArrays picks one of three ways to get the normals by the name and
 * the material. Two of them add up the triangles around a vertex through SumOverFaces, the third
 * needs only the vertex's place on the globe. Normals too short to use are replaced at the end.
 */
#include "map/shapes/preparedmesh.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "core/math/doublevector3.h"
#include "engine/graphics/mesh.h"

namespace corvantis {
namespace {

using engine::Vector3;

// About 24 degrees away from the vertical.
constexpr float STEEP = 0.9128442f;  // the cosine of the angle from which on a face is no ground
constexpr float WEIGHT_OF_STEEP = 0.001f;
constexpr float LEAST_SQUARED_LENGTH = 1e-10f;

// Adds what each triangle gives to the sums of its corners.
template <class Sum, class Given>
std::vector<Sum> SumOverFaces(const PreparedMesh::Points& verts, const PreparedMesh::Indices& indices, Given given) {
  std::vector<Sum> sums(verts.size());
  // Expects three indices to a triangle, each below the number of vertices; neither is checked.
  for (size_t i = 0; i < indices.size(); i += 3) {
    const Vector3 first = verts[indices[i]];
    // The cross product is twice as long as the triangle's area is large, so big faces weigh more
    // in the sum. The order of the corners decides which way it points.
    const Sum face = given(Cross(verts[indices[i + 1]] - first, verts[indices[i + 2]] - first));
    for (size_t corner = i; corner < i + 3; ++corner) sums[indices[corner]] = sums[indices[corner]] + face;
  }
  return sums;
}

// Written as a negated comparison so that a normal with NaN in it is caught too: each comparison
// with NaN is false.
bool FacesNowhere(Vector3 normal) { return !(normal.SquaredLength() >= LEAST_SQUARED_LENGTH); }

}  // namespace

// The sums are kept in doubles and rounded once at the end. They are not normalized.
PreparedMesh::Points PreparedMesh::CalculateNormals(const Points& verts, const Indices& indices) {
  Points normals;
  for (const DoubleVector3& sum : SumOverFaces<DoubleVector3>(verts, indices, std::identity()))
    normals.push_back(sum.ToSingleVector());
  return normals;
}

PreparedMesh::Points PreparedMesh::CalculateTerrainNormals(const Points& verts, const Indices& indices,
                                                           Vector3 ecefUp) {
  // The absolute value lets a face count as ground whichever way its corners run. A steep face
  // gives a tiny push upwards in place of its own normal, so a vertex with only steep faces around
  // it still ends up facing up. This expects ecefUp to have length 1.
  Points normals = SumOverFaces<Vector3>(verts, indices, [&](Vector3 face) {
    return std::abs(Dot(ecefUp, face.Normalized())) < STEEP ? ecefUp * WEIGHT_OF_STEEP : face;
  });
  for (Vector3& normal : normals) normal = normal.Normalized();
  return normals;
}

// The sum is made in doubles because globe coordinates are large: around 6.4 million, the earth's
// radius in metres, neighbouring floats lie 0.5 apart.
PreparedMesh::Points PreparedMesh::CalculateRasterTerrainNormals(const Points& verts, const DoubleVector3& originECEF) {
  Points normals;
  for (const Vector3 vertex : verts) normals.push_back((originECEF + vertex).normalized().ToSingleVector());
  return normals;
}

PreparedMesh PreparedMesh::CreateFromArrays(Points verts, std::vector<engine::Vector2> uvs, Indices indices,
                                            std::string_view name, std::string_view materialName,
                                            const DoubleVector3& originECEF, Vector3 translate) {
  // The arrays are moved from here on, so what follows must read them from the mesh and not from
  // the parameters.
  PreparedMesh mesh{std::move(verts), std::move(uvs), std::move(indices), translate};
  // The order of the tests matters: a name with L and a material with Raster is handled as
  // terrain, while an L name with a material in "tr" goes on to the tests below.
  if (name.starts_with('L') && !materialName.starts_with("tr"))
    mesh.normals = CalculateTerrainNormals(mesh.verts, mesh.indices, originECEF.normalized().ToSingleVector());
  else if (materialName.starts_with("Raster"))
    mesh.normals = CalculateRasterTerrainNormals(mesh.verts, originECEF);
  else
    mesh.normals = CalculateNormals(mesh.verts, mesh.indices);
  // A vertex that no triangle uses has a sum of 0, for example, and would otherwise keep a normal
  // without direction.
  std::ranges::replace_if(mesh.normals, FacesNowhere, engine::RIGHT);
  return mesh;
}

// Copies the arrays and leaves this mesh as it was. Translate is not applied to the positions, so
// whoever shows the mesh must place it there.
std::shared_ptr<engine::Mesh> PreparedMesh::ToEngineMesh() const {
  auto mesh = std::make_shared<engine::Mesh>();
  mesh->positions = verts;
  mesh->uv = uvs;
  mesh->indices = indices;
  mesh->Changed();
  return mesh;
}

}  // namespace corvantis
