#include "devtools/views/roadgraphdebug.h"

#include "engine/graphics/mesh.h"
#include "engine/space/roundedbox.h"
#include "engine/view/meshview.h"
#include "map/paths/pathfinder.h"

namespace corvantis {

void RoadGraphDebug::Clear() {
  for (const auto& drawn : Object().Children()) drawn->Destroy();
}

void RoadGraphDebug::Draw() {
  Clear();
  if (GraphIndex < 0 || GraphIndex >= std::ssize(PathFinder::Current().graphs)) return;
  DrawJunctions(true, engine::Color::Hex(0xFF0000));
  DrawJunctions(false, engine::Color::Hex(0x000000));
}

void RoadGraphDebug::DrawJunctions(bool walkable, engine::Color color) {
  const PathGraph& graph = *PathFinder::Current().graphs[GraphIndex];
  const auto cube = engine::RoundedBox({size, size, size}, {});
  const auto mesh = std::make_shared<engine::Mesh>();
  for (const CityPointNode& node : graph.Nodes().first(graph.JunctionCount()))
    if (node.walkable == walkable) mesh->Append(*cube, engine::Matrix4::Transform(node.position, {}, {1, 1, 1}));
  mesh->colors.clear();  // the cube's hold its normals
  mesh->Changed();
  auto& view = engine::World::Current().Create("junctions", &Object()).Add<engine::MeshView>();
  view.mesh = mesh;
  view.color = color;
}

}  // namespace corvantis
