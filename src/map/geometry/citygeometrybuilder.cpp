/*
 * Turns map lines into scene objects below a common parent. GenerateLines makes a mesh from each
 * line's world coordinates, which must be filled by then, and hands it to AddGameObject, which
 * places it and attaches its metadata and view. All lines of one call share the same material.
 */
#include "map/geometry/citygeometrybuilder.h"

#include "config/config.h"
#include "engine/scene/sceneobject.h"
#include "engine/scene/world.h"
#include "engine/view/meshview.h"
#include "map/data/osmroute.h"
#include "map/geometry/ways.h"
#include "map/osmmeta.h"

namespace corvantis {

using engine::SceneObject;

std::vector<SceneObject*> CityGeometryBuilder::GenerateLines(std::span<const std::shared_ptr<OsmLine>> lines,
                                                             const std::shared_ptr<engine::Material>& material,
                                                             const std::string& name, SceneObject& parent) const {
  std::vector<SceneObject*> objects;
  // Lines without a mesh and those refused by a full parent are left out, so the result can be
  // shorter than the input and its indices don't match the lines.
  for (const auto& line : lines)
    if (const auto mesh = Ways::GenerateMesh(line->worldCoordinates))
      if (SceneObject* object = AddGameObject(*mesh, name, material, line->meta, parent)) objects.push_back(object);
  return objects;
}

SceneObject* CityGeometryBuilder::AddGameObject(const PreparedMesh& mesh, const std::string& name,
                                                std::shared_ptr<engine::Material> material,
                                                const std::vector<std::string>& metadata, SceneObject& parent) const {
  const int limit = Config::instance().devConfig.cityGeometry.maxObjectsInGroup;
  // Zero or less means no limit. All children of the parent count, whoever made them, and refusing
  // comes before anything is created.
  if (limit > 0 && std::ssize(parent.Children()) > limit) return nullptr;
  SceneObject& object = engine::World::Current().Create(name, &parent);
  object.SetPosition(mesh.Translate);
  if (!metadata.empty()) object.Add<OsmMeta>().Metadata = metadata;
  auto& view = object.Add<engine::MeshView>();
  view.mesh = mesh.ToEngineMesh();
  view.material = std::move(material);
  return &object;
}

}  // namespace corvantis
