/*
 * Makes the objects that draw traffic along a route. The first successful CreateSegment builds the
 * mesh and stores it with its position and length; later calls reuse these and add only an object
 * with a view.
 */
#include "simulation/traffic/trafficscaler.h"

#include "engine/scene/sceneobject.h"
#include "engine/scene/world.h"
#include "engine/view/meshview.h"
#include "map/data/osmroute.h"
#include "map/geometry/ways.h"
#include "map/layers.h"

namespace corvantis {

TrafficScaler::TrafficScaler(engine::SceneObject& parent, std::shared_ptr<const OsmRoute> route)
    : parent_(&parent), route_(std::move(route)) {}

engine::MeshView* TrafficScaler::CreateSegment() {
  if (!roadMesh_) {
    const auto ribbon = Ways::GenerateMesh(route_->worldCoordinates, {.halfWidth = 0.02f, .vScale = -1});
    // roadMesh_ stays empty here, so the next call tries again and WayMeshLength remains 0.
    if (!ribbon) return nullptr;
    roadMesh_ = ribbon->ToEngineMesh();
    position_ = ribbon->Translate;
    wayMeshLength_ = ribbon->Length();
  }
  engine::SceneObject& segment = engine::World::Current().Create("", &*parent_);
  segment.SetPosition(position_);
  auto& view = segment.Add<engine::MeshView>();
  view.mesh = roadMesh_;
  view.sortingLayer = TRAFFIC_SORTING_LAYER;
  return &view;
}

}  // namespace corvantis
