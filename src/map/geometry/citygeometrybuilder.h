#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/base/ref.h"
#include "simulation/traffic/trafficscaler.h"

namespace engine {
struct Material;
}

namespace corvantis {

class CityData;
class OsmLine;
struct PreparedMesh;

// Makes scene objects of map data that has its world coordinates.
class CityGeometryBuilder {
 public:
  explicit CityGeometryBuilder(engine::SceneObject& city);

  // The object "highways", and for each road an overlay in every direction in which it may be driven.
  // It makes no meshes, and so takes a few milliseconds.
  void CreateShapes(const CityData& cityData);
  TrafficScalers TrafficScalers1, TrafficScalers2;  // forward and reverse

  // A thin ribbon for each line.
  std::vector<engine::SceneObject*> GenerateLines(std::span<const std::shared_ptr<OsmLine>> lines,
                                                  const std::shared_ptr<engine::Material>& material,
                                                  const std::string& name, engine::SceneObject& parent) const;
  // Null where the parent has all the children that the settings allow.
  engine::SceneObject* AddGameObject(const PreparedMesh& mesh, const std::string& name,
                                     std::shared_ptr<engine::Material> material,
                                     const std::vector<std::string>& metadata, engine::SceneObject& parent) const;

 private:
  engine::Ref<engine::SceneObject> city_;
};

}  // namespace corvantis
