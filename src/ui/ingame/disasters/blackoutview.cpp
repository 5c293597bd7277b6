// The districts of a blackout go dark on the map. Each has a sign where its name and the marks leave room.
#include <algorithm>

#include "city/district.h"
#include "core/math/vectors.h"
#include "engine/base/clock.h"
#include "engine/graphics/mesh.h"
#include "engine/scene/world.h"
#include "engine/ui/rectangle.h"
#include "engine/view/lineview.h"
#include "engine/view/meshview.h"
#include "game/gamemanager.h"
#include "map/layers.h"
#include "scenarios/dutystory.h"
#include "ui/ingame/map/districtoutlines.h"
#include "ui/ingame/map/mapmarks.h"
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
    signs_.clear();
    Repeat(*districtSign_, districts, [this](engine::SceneObject& sign, const auto& district) {
      sign.Get<MapPin>()->place = district->shape.CenterPoint();
      signs_.push_back({district.get(), &sign});
    });
    if (area_) area_->Object().Destroy();
    area_ = nullptr;
    if (!districts.empty()) DrawArea();
  }

  void LateUpdate() override {
    static const auto PLACES = MarkLayout::PlacesAround({112, 112}, {28, 14});
    if (signs_.empty()) return;
    MarkLayout layout = MapMarks::instance->Layout();
    for (auto& [district, object, mark] : signs_) {
      MapPin& pin = *object->Get<MapPin>();
      mark.shape = MarkShape::Box(engine::Rectangle::Of(Part(*object, "plate"))->Size());
      mark.places = PLACES;
      mark.mayLie = MapMarks::StaysIn(*district, pin);
      mark.avoids = MapMark::STATION | MapMark::SCENE | MapMark::PARKED | MapMark::NUMBER;
      mark.bears = 20;  // what drives up moves no sign
      mark.foot = pin.OnCanvas();
      if (MapMarks::instance->ChangesScale()) mark.seat.reset();
      layout.Place(mark);
      Part(*object, "plate").SetActive(mark.seat.has_value());
      pin.GlideTo(mark.seat.value_or(engine::Vector2()));
    }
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

  struct Sign {
    const District* district;
    engine::Ref<engine::SceneObject> object;
    MapMark mark = {};
  };

  engine::Ref<engine::SceneObject> districtSign_;
  std::vector<Sign> signs_;
  engine::Ref<engine::MeshView> area_;
  Districts shown_;
};
REGISTER_TYPE(BlackoutView);

}  // namespace corvantis
