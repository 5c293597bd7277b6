#include "ui/ingame/map/districtoutlines.h"

#include "city/cityarea.h"
#include "city/district.h"
#include "engine/graphics/mesh.h"
#include "engine/scene/world.h"
#include "engine/ui/layouts.h"
#include "engine/view/lineview.h"
#include "engine/view/meshview.h"
#include "flow/districtbounds.h"
#include "map/data/osmpolygon.h"
#include "map/layers.h"

namespace corvantis {
namespace {

template <class T>
T& AddView(engine::SceneObject& parent, const char* color, int order) {
  T& view = engine::World::Current().Create(color, &parent).Add<T>();
  view.color = engine::Layouts::Current().GetStyles().GetColor(color);
  view.sortingLayer = DISTRICTS_SORTING_LAYER;
  view.order = order;
  return view;
}

void AddBorder(engine::LineMesh& lines, const District& district, float pixels) {
  for (const auto& ring : district.shape.RenderedArea().rings) {
    std::vector<engine::Vector3> points;
    for (const engine::Vector2 point : ring) points.push_back({point.x, 0, point.y});
    lines.Add(points, {.pixels = pixels}, engine::WHITE, true);
  }
}

std::shared_ptr<engine::Mesh> AreaOf(const District& district) {
  auto mesh = std::make_shared<engine::Mesh>();
  for (const auto& polygon : district.bounds->bounds) {
    const size_t first = mesh->positions.size();
    const auto add = [&](const OsmShape& shape) {
      for (const engine::Vector3 point : shape.worldCoordinates) mesh->positions.push_back({point.x, 0, point.z});
    };
    add(*polygon);
    for (const auto& hole : polygon->holes) add(*hole);
    for (const int32_t corner : polygon->tri) mesh->indices.push_back(static_cast<uint32_t>(first + corner));
  }
  mesh->Changed();
  return mesh;
}

}  // namespace

void DistrictOutlines::Show(const CityArea& city) {
  litArea_ = &AddView<engine::MeshView>(Object(), "litDistrict", 0);
  auto& borders = AddView<engine::LineView>(Object(), "districtBorder", 1);
  borders.lines = std::make_shared<engine::LineMesh>();
  for (const auto& district : city.districts) AddBorder(*borders.lines, *district, 1.5f);
  litBorder_ = &AddView<engine::LineView>(Object(), "paper", 2);
  Highlight(nullptr);
}

void DistrictOutlines::Highlight(const District* district) {
  litArea_->SetEnabled(district);
  litBorder_->SetEnabled(district);
  if (!district) return;
  litArea_->mesh = AreaOf(*district);
  litBorder_->lines = std::make_shared<engine::LineMesh>();
  AddBorder(*litBorder_->lines, *district, 2.5f);
}

}  // namespace corvantis
