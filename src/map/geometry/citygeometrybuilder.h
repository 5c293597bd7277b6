#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace engine {
class SceneObject;
struct Material;
}  // namespace engine

namespace corvantis {

class OsmLine;
struct PreparedMesh;

// Makes scene objects of map data that has its world coordinates.
class CityGeometryBuilder {
 public:
  // A thin ribbon for each line.
  std::vector<engine::SceneObject*> GenerateLines(std::span<const std::shared_ptr<OsmLine>> lines,
                                                  const std::shared_ptr<engine::Material>& material,
                                                  const std::string& name, engine::SceneObject& parent) const;
  // Null where the parent has all the children that the settings allow.
  engine::SceneObject* AddGameObject(const PreparedMesh& mesh, const std::string& name,
                                     std::shared_ptr<engine::Material> material,
                                     const std::vector<std::string>& metadata, engine::SceneObject& parent) const;
};

}  // namespace corvantis
