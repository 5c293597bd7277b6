// The districts of a blackout go dark on the map.
#include <algorithm>

#include "city/district.h"
#include "core/math/vectors.h"
#include "engine/base/clock.h"
#include "engine/graphics/mesh.h"
#include "engine/scene/world.h"
#include "engine/view/lineview.h"
#include "engine/view/meshview.h"
#include "game/gamemanager.h"
#include "map/layers.h"
#include "scenarios/dutystory.h"
#include "ui/ingame/map/districtoutlines.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/map/mappin.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {

class BlackoutView final : public engine::Component {
 public:
  static constexpr const char* typeName = "BlackoutView";
  static void Describe(engine::Members<BlackoutView>& m) {
    m.Base<Component>()("districtSign", &BlackoutView::districtSign_);
  }

 private:
  using Districts = std::vector<std::shared_ptr<District>>;

  void Update() override {
    if (!GameManager::instance) return;
    if (const Districts& dark = GameManager::instance->story->disasters.darkDistricts; dark != shown_) Darken(dark);
    if (area_)
      area_->color = Lerp(area_->color, StyleColor("blackout"), engine::Clamp01(engine::TheClock().FrameTime()));
  }

  void Darken(const Districts& districts) {
    shown_ = districts;
    Repeat(*districtSign_, districts, [](engine::SceneObject& sign, const auto& district) {
      // At its southern tip, since the middle has its name.
      const engine::Vector2 tip =
          std::ranges::min(district->shape.RenderedArea().rings.front(), {}, &engine::Vector2::y);
      sign.Get<MapPin>()->place = {tip.x, 0, tip.y};
    });
    if (area_) area_->Object().Destroy();
    area_ = nullptr;
    if (!districts.empty()) DrawArea();
  }

  void DrawArea() {
    engine::SceneObject& object = engine::World::Current().Create("darkDistricts");
    area_ = &object.Add<engine::MeshView>();
    area_->mesh = std::make_shared<engine::Mesh>();
    area_->color = StyleColor("clear");
    auto& border = object.Add<engine::LineView>();
    border.lines = std::make_shared<engine::LineMesh>();
    border.color = StyleColor("blackoutBorder");
    border.sortingLayer = area_->sortingLayer = DISTRICTS_SORTING_LAYER;
    area_->order = 3, border.order = 4;
    for (const auto& district : shown_) {
      const Polygon& area = district->shape.RenderedArea();
      area_->mesh->Append(*MeshInside(area));
      for (const auto& ring : area.rings) border.lines->Add(ToVector3ArrayXZ(ring), {.pixels = 2}, engine::WHITE, true);
    }
    area_->mesh->Changed();
  }

  engine::Ref<engine::SceneObject> districtSign_;
  engine::Ref<engine::MeshView> area_;
  Districts shown_;
};
REGISTER_TYPE(BlackoutView);

}  // namespace corvantis
