#include "ui/ingame/input/clickable.h"

#include <algorithm>
#include <tuple>
#include <vector>

#include "engine/input/input.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rectangle.h"
#include "ui/toolkit/tooltips/tooltiptrigger.h"

namespace corvantis {
namespace {

std::vector<Clickable*> enabledClickables;

}  // namespace

Clickable* Clickable::At(engine::Vector2 screen) {
  const auto rank = [&](const Clickable& clickable) {
    const engine::Rectangle* mark = engine::Rectangle::Of(clickable.Object());
    return std::tuple(-static_cast<int>(clickable.GetOrder()), mark ? mark->GetCanvas()->Order() : 0,
                      clickable.IsInFront(screen), clickable.Object().SiblingIndex());
  };
  Clickable* best = nullptr;
  for (Clickable* clickable : enabledClickables)
    if (clickable->Covers(screen) && (!best || rank(*clickable) > rank(*best))) best = clickable;
  return best;
}

const engine::PointerSurface& Clickable::Surface() {
  struct Marks final : engine::PointerSurface {
    void FindHits(engine::Vector2, std::vector<engine::PointerHit>&) const override {}
    void AddSpots(std::vector<engine::PointerSpot>& spots) const override {
      for (const Clickable* clickable : enabledClickables) {
        const engine::Rectangle* mark = engine::Rectangle::Of(clickable->Object());
        if (!mark) continue;  // a district
        const engine::Rect place = mark->OnScreen();
        if (clickable->Covers(place.Center()))
          spots.push_back({&clickable->Object(), place, engine::PointerHit::WORLD});
      }
    }
  };
  static const Marks surface;
  return surface;
}

bool Clickable::HasJustGone(engine::Vector2 screen) {
  const auto isThere = [](const engine::SceneObject* mark) {
    return mark && mark->IsActive() &&
           mark->Get<Clickable>()->Covers(engine::Rectangle::Of(*mark)->OnScreen().Center());
  };
  const engine::Sight::Spots* before = engine::Input::Current().sight.BeforeClick();
  return before && std::ranges::any_of(*before, [&](const engine::PointerSpot& spot) {
           return spot.order == engine::PointerHit::WORLD && spot.place.Contains(screen) && !isThere(spot.object);
         });
}

bool Clickable::HasJustCome() const {
  const engine::Sight::Spots* before = engine::Input::Current().sight.BeforeClick();
  return before && engine::Rectangle::Of(Object()) &&
         std::ranges::none_of(*before, [this](const engine::PointerSpot& spot) { return spot.object == &Object(); });
}

bool Clickable::Covers(engine::Vector2 screen) const { return engine::Rectangle::Of(Object())->Contains(screen); }

bool Clickable::IsOnDisc(engine::Vector2 screen) const {
  const engine::Rect disc = engine::Rectangle::Of(Object())->OnScreen();
  return Distance(disc.Center(), screen) <= disc.width / 2;
}

void Clickable::MouseOver() {
  if (auto* tooltip = Object().Get<TooltipTrigger>()) tooltip->PointerEntered({});
}

void Clickable::MouseOut() {
  if (auto* tooltip = Object().Get<TooltipTrigger>()) tooltip->PointerExited({});
}

void Clickable::Enabled() { enabledClickables.push_back(this); }
void Clickable::Disabled() { std::erase(enabledClickables, this); }

}  // namespace corvantis
