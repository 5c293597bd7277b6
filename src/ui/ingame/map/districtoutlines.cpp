#include "ui/ingame/map/districtoutlines.h"

#include "city/cityarea.h"
#include "city/district.h"
#include "config/cityconfig.h"
#include "config/config.h"
#include "core/math/tessellation.h"
#include "core/math/vectors.h"
#include "engine/graphics/mesh.h"
#include "engine/scene/world.h"
#include "engine/ui/layout/layouts.h"
#include "engine/view/lineview.h"
#include "engine/view/meshview.h"
#include "map/layers.h"
#include "ui/state/managementcontroller.h"
#include "ui/state/viewdata.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {
namespace {

template <class T>
T& AddView(engine::SceneObject& parent, const char* color, int order) {
  T& view = engine::World::Current().Create(color, &parent).Add<T>();
  view.color = StyleColor(color);
  view.sortingLayer = DISTRICTS_SORTING_LAYER;
  view.order = order;
  return view;
}

void AddBorder(engine::LineMesh& lines, const District& district, float pixels) {
  for (const auto& ring : district.shape.RenderedArea().rings)
    lines.Add(ToVector3ArrayXZ(ring), {.pixels = pixels}, engine::WHITE, true);
}

std::shared_ptr<engine::Mesh> AreaOf(const District* district) {
  return district ? MeshInside(district->shape.RenderedArea()) : nullptr;
}

}  // namespace

std::shared_ptr<engine::Mesh> MeshInside(const Polygon& area) {
  std::vector<Tessellation::Ring> rings;
  for (const auto& ring : area.rings)
    for (Tessellation::Ring& points = rings.emplace_back(); const engine::Vector2 p : ring)
      points.push_back({p.x, p.y});
  const Tessellation cut = Tessellation::Of(rings, Tessellation::Inside::ODD);
  auto mesh = std::make_shared<engine::Mesh>();
  for (const auto& [x, y] : cut.points) mesh->positions.push_back({static_cast<float>(x), 0, static_cast<float>(y)});
  mesh->indices.assign(cut.corners.begin(), cut.corners.end());
  mesh->Changed();
  return mesh;
}

void DistrictOutlines::Show(const CityArea& city) {
  auto& areas = AddView<engine::MeshView>(Object(), "district", 0);
  areas.mesh = std::make_shared<engine::Mesh>();
  for (const auto& district : city.districts) areas.mesh->Append(*AreaOf(district.get()));
  areas.mesh->Changed();
  wholeCity_ = areas.mesh;
  litArea_ = &AddView<engine::MeshView>(Object(), "litDistrict", 0);
  auto& borders = AddView<engine::LineView>(Object(), "districtBorder", 1);
  borders.lines = std::make_shared<engine::LineMesh>();
  for (const auto& district : city.districts) AddBorder(*borders.lines, *district, 1.5f);
  borders.style = {.dash = 7, .gap = 4};  // or they would pass for roads
  borders.SetEnabled(!Config::instance().devConfig.cityGeometry->noDistrictBounds);
  litBorder_ = &AddView<engine::LineView>(Object(), "paper", 2);
  Outline(nullptr);
  Light(nullptr);
  ViewData::DistrictTagMouseOverEvent.Add(this, [this](District* district, bool) { Outline(district); });
  ViewData::DistrictSelected.Add(this, [this](District* district, bool) { Light(AreaOf(district)); });
  ViewData::DistrictSelectedStatisticSelected.Add(this, &DistrictOutlines::LightForStatistics);
}

void DistrictOutlines::Outline(const District* district) {
  litBorder_->SetEnabled(district);
  if (!district) return;
  litBorder_->lines = std::make_shared<engine::LineMesh>();
  AddBorder(*litBorder_->lines, *district, 2.5f);
}

void DistrictOutlines::Light(std::shared_ptr<engine::Mesh> area) {
  litArea_->SetEnabled(area != nullptr);
  litArea_->mesh = std::move(area);
}

void DistrictOutlines::LightForStatistics(District* district) {
  const bool areShown = ManagementController::Current().panels.CurrentInfo() == InfoType::INCIDENTS_STATS;
  Light(!district && areShown ? wholeCity_ : AreaOf(district));
}

}  // namespace corvantis
