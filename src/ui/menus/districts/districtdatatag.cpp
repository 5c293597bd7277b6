/*
 * Draws one district on the map and keeps its label in step with it. Init must come first, since
 * it creates the area, flash and border views that the other methods change. SetState picks a look
 * from the table, and ShowPresence applies that look's colours at the current degree of fading in.
 * Flash and StandOut share one overlay and one routine id, so a new effect replaces the one that
 * is running.
 */
#include "ui/menus/districts/districtdatatag.h"

#include <cmath>

#include "city/districtshape.h"
#include "core/math/vectors.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/graphics/box.h"
#include "engine/ui/graphics/icon.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/layouts.h"
#include "engine/ui/motion.h"
#include "engine/ui/rectangle.h"
#include "engine/view/lineview.h"
#include "engine/view/meshview.h"
#include "map/layers.h"
#include "map/records/districtbounds.h"
#include "ui/ingame/map/districtoutlines.h"
#include "ui/menus/map/citypicture.h"
#include "ui/toolkit/map/mappin.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {
namespace {

// The strings are names of style colours, except for icon, which names a picture. A dash length
// also serves as the gap.
struct TagLook {
  const char *fill, *border;
  float borderWidth, dash;
  const char *name, *badge, *icon, *onBadge;
};

// The least important first.
constexpr TagLook LOCKED_LOOK{"lockedDistrict", "lockedDistrictBorder", 1.5f, 0, "quietText", "clear", "lock",
                              "quietText"};
constexpr TagLook OPEN_LOOK{"openDistrict", "secondText", 2, 0, "text", "clear", "star", "text"};
constexpr TagLook CHOSEN_LOOK{"chosenDistrict", "paperHovered", 4, 0, "text", "paper", "check", "ink"};
constexpr TagLook HOVERED_LOOK{"hoveredDistrict", "paperHovered", 3, 8, "text", "clear", "star", "text"};
// Indexed by look_. The first three places match the importance of a district, and the hovered
// look comes after them.
constexpr const TagLook* TAG_LOOKS[] = {&LOCKED_LOOK, &OPEN_LOOK, &CHOSEN_LOOK, &HOVERED_LOOK};

// Made once, on first use, and shared by all locked districts. The stripes are diagonal and depend
// on screen pixels, so they keep their width at any zoom: where x - y modulo 10 is 0 or 1, the
// colour is lightened by 0.11.
const std::shared_ptr<engine::Material>& Hatching() {
  static const auto material = [] {
    engine::DefineShader({.name = "hatching", .code = R"(
      vec4 Surface() {
        float line = step(mod(gl_FragCoord.x - gl_FragCoord.y, 10.0), 1.0);
        return vec4(color.rgb + line * 0.11, color.a);
      })"});
    return std::make_shared<engine::Material>(engine::Material{.shader = "hatching"});
  }();
  return material;
}

template <class T>
T& AddToMap(CityPicture& picture, std::string name) {
  T& view = picture.CreateObject(std::move(name)).Add<T>();
  view.sortingLayer = DISTRICTS_SORTING_LAYER;
  return view;
}

}  // namespace

void DistrictDataTag::Describe(engine::Members<DistrictDataTag>& m) {
  using T = DistrictDataTag;
  m.Base<Component>()("label", &T::label_)("name", &T::name_)("badge", &T::badge_)("icon", &T::icon_)("cost",
                                                                                                      &T::cost_);
}
REGISTER_TYPE(DistrictDataTag);

void DistrictDataTag::Init(const DistrictBounds& district, CityPicture& picture) {
  outline_ = OutlineOf(district, *picture.mapper);
  Object().name = district.Name();
  Object().Get<MapPin>()->place = PointInside(outline_);
  name_->SetText(district.Name());
  cost_->SetText(std::to_string(district.CareerPoints()));
  area_ = &AddToMap<engine::MeshView>(picture, "area");
  flash_ = &AddToMap<engine::MeshView>(picture, "flash");
  // Area and flash share one mesh. Order 1 puts the flash above the area, and borders start at 2.
  flash_->mesh = area_->mesh = MeshInside(outline_);
  flash_->order = 1;
  flash_->SetEnabled(false);
  border_ = &AddToMap<engine::LineView>(picture, "bounds");
  border_->lines = std::make_shared<engine::LineMesh>();
  for (const auto& ring : outline_.rings) border_->lines->Add(ToVector3ArrayXZ(ring), {}, engine::WHITE, true);
}

void DistrictDataTag::SetState(DistrictTagState state, bool isHovered, bool showsCost) {
  const bool isLocked = state == DistrictTagState::Disabled;
  // Locked gives 0, open 1 and chosen 2. Hovering is left out here and affects only the look.
  importance_ = isLocked ? 0 : state == DistrictTagState::Chosen ? 2 : 1;
  // Only an open district changes its look under the pointer. A chosen or locked one keeps its
  // own.
  look_ = importance_ == 1 && isHovered ? 3 : importance_;
  const TagLook& look = *TAG_LOOKS[look_];
  area_->material = isLocked ? Hatching() : nullptr;
  border_->style = {.widen = look.borderWidth - 1, .dash = look.dash, .gap = look.dash};
  // Borders get orders from 2 to 5, so where neighbours share an edge the more prominent look lies
  // on top.
  border_->order = 2 + look_;
  name_->SetColor(StyleColor(look.name));
  badge_->Get<engine::Box>()->SetColor(StyleColor(look.badge));
  icon_->SetName(look.icon);
  icon_->SetColor(StyleColor(look.onBadge));
  cost_->SetColor(StyleColor(look.onBadge));
  cost_->Object().SetActive(showsCost && !isLocked);
  // The style set above carries no colour, and the fill depends on the new look, so both are
  // coloured again. A fade that is under way keeps its progress.
  ShowPresence(presence_);
}

void DistrictDataTag::Appear(float delay) {
  // Hides area and border at once, or they would be visible during the delay.
  ShowPresence(0);
  StartRoutine(Appearing(delay));
}

engine::Routine DistrictDataTag::Appearing(float delay) {
  co_await engine::Seconds(delay);
  co_await engine::Animate("screen", [this](float done) { ShowPresence(done); });
}

void DistrictDataTag::ShowPresence(float presence) {
  presence_ = presence;
  const engine::Color fill = StyleColor(TAG_LOOKS[look_]->fill), border = StyleColor(TAG_LOOKS[look_]->border);
  // Presence scales the style's own alpha: a fill of 0.6 at half presence is drawn with 0.3.
  area_->color = fill.WithAlpha(fill.a * presence);
  border_->style.color = border.WithAlpha(border.a * presence);
}

void DistrictDataTag::Flash(const char* colorName) {
  // Two routines at once would both write the colour of the overlay, and the first to end would
  // switch it off.
  StopRoutine(flashing_);
  flashing_ = StartRoutine(Fade(StyleColor(colorName)));
}

engine::Routine DistrictDataTag::Fade(engine::Color color) {
  flash_->SetEnabled(true);
  // Starts at half opacity and falls to nothing.
  co_await engine::Animate("breath", [this, color](float done) { flash_->color = color.WithAlpha((1 - done) / 2); });
  flash_->SetEnabled(false);
}

void DistrictDataTag::ShowAddedAnimation() {
  StopRoutine(flashing_);
  flashing_ = StartRoutine(StandOut());
}

// Breathes, once the district has appeared.
engine::Routine DistrictDataTag::StandOut() {
  constexpr int BREATHS = 5;
  constexpr float BRIGHTEST = 0.5f;
  while (presence_ < 1) co_await engine::NextFrame();
  flash_->SetEnabled(true);
  for (int i = 0; i < BREATHS; ++i)
    co_await engine::Animate("breath", [this](float done) {
      // Rises and falls in a straight line within each breath: alpha is 0 at the start, 0.25 after
      // a quarter, 0.5 in the middle and 0 at the end.
      flash_->color = StyleColor("paper").WithAlpha(BRIGHTEST * (1 - std::abs(2 * done - 1)));
    });
  flash_->SetEnabled(false);
}

engine::Rect DistrictDataTag::PlaceOfName() const { return engine::Rectangle::Of(label_->Object())->OnScreen(); }

// Takes the presence of this moment. ShowPresence doesn't touch the label, so during a fade this
// has to be called again for the name to follow.
void DistrictDataTag::SetNameShown(bool shown) { label_->SetAlpha(shown ? presence_ : 0); }

}  // namespace corvantis
