#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "devtools/geometry/gameobjectproxy.h"
#include "engine/base/routine.h"

namespace engine {
struct Material;
}

namespace corvantis {

class FixedModel;
class IPosMapper;
class OsmBuilding;
class OsmLine;
class OsmPolygon;
struct PreparedMesh;

// Makes scene objects of map data that has its world coordinates: all of one look and name, below one parent.
// Proxies keep a copy of it; a routine needs it until it is done, and adds to a list of the one that awaits it.
class CityGeometryBuilder {
 public:
  using Areas = std::vector<std::shared_ptr<OsmPolygon>>;

  std::shared_ptr<const IPosMapper> posMapper;
  std::shared_ptr<engine::Material> material;
  std::string name;
  engine::Ref<engine::SceneObject> parent;

  // Blocks with flat roofs.
  engine::Routine GenerateBuildings(std::vector<std::shared_ptr<OsmBuilding>> buildings,
                                    GameObjectProxies& proxies) const;
  // Fences, with cranes inside.
  engine::Routine GenerateConstructionAreas(Areas areas, GameObjectProxies& proxies) const;
  // A worker makes the meshes. Where one can't be made, the routine throws and there are no objects.
  engine::Routine GenerateFlatAreas(Areas areas) const;
  // A thin ribbon for each line.
  std::vector<engine::SceneObject*> GenerateLines(std::span<const std::shared_ptr<OsmLine>> lines) const;

  // Each at its first point, numbered from 1.
  static void GenerateModels(std::span<const std::shared_ptr<FixedModel>> models, engine::SceneObject& parent);

  // Null where the parent is gone, or has all the children that the settings allow.
  engine::SceneObject* AddGameObject(const PreparedMesh& mesh, const std::vector<std::string>& metadata) const;

 private:
  using Factory = engine::SceneObject* (CityGeometryBuilder::*)(const OsmPolygon&) const;
  engine::Routine GenerateProxies(Areas shapes, Factory factory, GameObjectProxies& proxies) const;
  engine::SceneObject* GenerateBuilding(const OsmPolygon& building) const;
  engine::SceneObject* GenerateConstructionArea(const OsmPolygon& area) const;
};

}  // namespace corvantis
