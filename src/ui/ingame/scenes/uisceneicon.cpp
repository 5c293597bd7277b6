#include "ui/ingame/scenes/uisceneicon.h"

#include "engine/base/clock.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/graphics/icon.h"
#include "engine/ui/graphics/ring.h"
#include "engine/ui/graphics/shape.h"
#include "engine/ui/layout/layouts.h"
#include "engine/ui/rectangle.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "ui/ingame/scenes/countdownlook.h"

namespace corvantis {
namespace {

// In widths of the icon, from its middle.
struct SymbolLayout {
  float size;
  engine::Vector2 places[3];
};
constexpr SymbolLayout SYMBOL_LAYOUTS[] = {
    {0.5f, {}},
    {0.34f, {{-0.165f, 0}, {0.165f, 0}}},
    {0.3f, {{-0.16f, -0.1f}, {0, 0.16f}, {0.16f, -0.1f}}},
};

}  // namespace

void UISceneIcon::Describe(engine::Members<UISceneIcon>& m) {
  using U = UISceneIcon;
  m.Base<Component>()("inGame", &U::inGame_)("background", &U::background_)("ring", &U::ring_);
  m("first", &U::first_)("second", &U::second_)("third", &U::third_);
}
REGISTER_TYPE(UISceneIcon);

void UISceneIcon::UpdateIcon(Scene& scene) {
  scenes_ = {&scene};
  Draw(SceneIcons::Of(scene));
}

void UISceneIcon::UpdateIcon(const Incident& incident) {
  if (incident.scenes.size() == 1) return UpdateIcon(*incident.scenes.front());
  scenes_ = incident.scenes;
  Draw(SceneIcons::Of(incident.GetIncidentType()));
}

void UISceneIcon::UpdateIcon(const SceneIcons& icons) {
  scenes_.clear();
  Draw(icons);
}

void UISceneIcon::Draw(const SceneIcons& icons) {
  Update();
  if (icons == shown_) return;
  shown_ = icons;
  const engine::Styles& styles = engine::Layouts::Current().GetStyles();
  background_->SetColor(styles.GetColor(inGame_ ? icons.backgroundInGame : icons.background));
  for (size_t slot = 0; engine::Icon * icon : {first_, second_, third_}) {
    icon->Object().SetActive(slot < icons.ShownCount());
    if (slot >= icons.ShownCount()) continue;
    icon->SetName(icons.symbols[slot].icon);
    icon->SetColor(styles.GetColor(icons.symbols[slot++].color));
  }
  PlaceSymbols();
}

void UISceneIcon::PlaceSymbols() {
  if (shown_.symbols.empty()) return;
  const SymbolLayout& layout = SYMBOL_LAYOUTS[shown_.ShownCount() - 1];
  const float width = engine::Rectangle::Of(Object())->Width();
  for (size_t slot = 0; engine::Icon * icon : {first_, second_, third_}) {
    icon->SetSize(engine::Round(width * layout.size));
    engine::Rectangle::Of(icon->Object())->SetPosition(layout.places[slot++] * width);
  }
}

void UISceneIcon::Update() {
  CountdownLook look;
  for (const auto& scene : scenes_)
    if (scene) look = MoreUrgent(look, CountdownLook::Of(*scene));
  ring_->SetFilled(look.share);
  const engine::Color color = look.Color();
  ring_->SetColor(color.WithAlpha(color.a * pulse_.Advance(engine::TheClock().FrameTime(), look.warningShare)));
}

}  // namespace corvantis
