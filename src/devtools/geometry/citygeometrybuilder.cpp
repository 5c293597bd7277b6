#include "devtools/geometry/citygeometrybuilder.h"

#include "config/cityconfig.h"
#include "config/config.h"
#include "devtools/geometry/models/constructionareabuilder.h"
#include "devtools/geometry/models/models.h"
#include "devtools/geometry/polygons.h"
#include "devtools/views/shownormals.h"
#include "engine/jobs/onworker.h"
#include "engine/scene/world.h"
#include "engine/view/meshview.h"
#include "map/data/fixedmodel.h"
#include "map/data/osmbuilding.h"
#include "map/data/osmline.h"
#include "map/osmmeta.h"
#include "map/shapes/ways.h"
#include "map/timeslice.h"

namespace corvantis {

using engine::Routine;
using engine::SceneObject;

// Keeps a fence out of the walls of the houses next door.
constexpr engine::Vector3 CONSTRUCTION_SHIFT{0.01f, 0, 0};

Routine CityGeometryBuilder::GenerateBuildings(std::vector<std::shared_ptr<OsmBuilding>> buildings,
                                               GameObjectProxies& proxies) const {
  return GenerateProxies(Areas(buildings.begin(), buildings.end()), &CityGeometryBuilder::GenerateBuilding, proxies);
}

Routine CityGeometryBuilder::GenerateConstructionAreas(Areas areas, GameObjectProxies& proxies) const {
  return GenerateProxies(std::move(areas), &CityGeometryBuilder::GenerateConstructionArea, proxies);
}

Routine CityGeometryBuilder::GenerateProxies(Areas shapes, Factory factory, GameObjectProxies& proxies) const {
  const auto builder = std::make_shared<CityGeometryBuilder>(*this);
  TimeSlice slice;
  for (const auto& shape : shapes) {
    const auto build = [builder, factory, shape] { return (*builder.*factory)(*shape); };
    proxies.push_back(std::make_shared<BuildingGameObjectProxy>(build, shape->GetPoint()));
    if (slice.IsOver()) co_await slice.Next();
  }
}

SceneObject* CityGeometryBuilder::GenerateBuilding(const OsmPolygon& building) const {
  return AddGameObject(Polygons::GenerateMesh(building, *posMapper), building.meta);
}

SceneObject* CityGeometryBuilder::GenerateConstructionArea(const OsmPolygon& area) const {
  const Polygons::Config fence{.twoSidedWalls = true, .roofType = Polygons::RoofType::NONE};
  SceneObject* object = AddGameObject(Polygons::GenerateMesh(area, *posMapper, fence), area.meta);
  if (!object) return nullptr;
  object->SetLocalPosition(object->LocalPosition() + CONSTRUCTION_SHIFT);
  ConstructionAreaBuilder::BuildConstructionArea(area, *object);
  return object;
}

Routine CityGeometryBuilder::GenerateFlatAreas(Areas areas) const {
  engine::OnWorker making([areas, mapper = posMapper](std::stop_token stop) {
    std::vector<PreparedMesh> made;
    for (const auto& area : areas)
      if (!stop.stop_requested()) made.push_back(Polygons::GenerateMesh(*area, *mapper));
    return made;
  });
  const std::vector<PreparedMesh> meshes = co_await making;
  TimeSlice slice;
  for (size_t i = 0; i < meshes.size(); ++i) {
    AddGameObject(meshes[i], areas[i]->meta);
    if (slice.IsOver()) co_await slice.Next();
  }
}

std::vector<SceneObject*> CityGeometryBuilder::GenerateLines(std::span<const std::shared_ptr<OsmLine>> lines) const {
  std::vector<SceneObject*> objects;
  for (const auto& line : lines)
    if (const auto mesh = Ways::GenerateMesh(line->worldCoordinates))
      if (SceneObject* object = AddGameObject(*mesh, line->meta)) objects.push_back(object);
  return objects;
}

void CityGeometryBuilder::GenerateModels(std::span<const std::shared_ptr<FixedModel>> models, SceneObject& parent) {
  int number = 0;
  for (const auto& model : models)
    Models::InstantiateModel(model->modelName, ++number, model->worldCoordinates.at(0), parent);
}

SceneObject* CityGeometryBuilder::AddGameObject(const PreparedMesh& mesh,
                                                const std::vector<std::string>& metadata) const {
  const int limit = Config::instance().devConfig.cityGeometry->maxObjectsInGroup;
  if (!parent || (limit > 0 && std::ssize(parent->Children()) > limit)) return nullptr;
  SceneObject& object = engine::World::Current().Create(name, parent);
  object.SetPosition(mesh.Translate);
  if (!metadata.empty()) object.Add<OsmMeta>().Metadata = metadata;
  auto& view = object.Add<engine::MeshView>();
  view.mesh = mesh.ToEngineMesh();
  view.material = material;
  if (Config::instance().devConfig.cityGeometry->debugNormal) object.Add<ShowNormals>();
  return &object;
}

}  // namespace corvantis
