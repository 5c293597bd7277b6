#include "ui/ingame/input/clickable.h"

#include <tuple>
#include <vector>

#include "engine/scene/sceneobject.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rectangle.h"
#include "ui/toolkit/tooltips/tooltiptrigger.h"

namespace corvantis {
namespace {

std::vector<Clickable*> enabledClickables;

}  // namespace

Clickable* Clickable::At(engine::Vector2 screen) {
  const auto rank = [](const Clickable& clickable) {
    const engine::Rectangle* mark = engine::Rectangle::Of(clickable.Object());
    return std::tuple(-static_cast<int>(clickable.GetOrder()), mark ? mark->GetCanvas()->Order() : 0,
                      clickable.Object().SiblingIndex());
  };
  Clickable* best = nullptr;
  for (Clickable* clickable : enabledClickables)
    if (clickable->Covers(screen) && (!best || rank(*clickable) > rank(*best))) best = clickable;
  return best;
}

bool Clickable::Covers(engine::Vector2 screen) const { return engine::Rectangle::Of(Object())->Contains(screen); }

void Clickable::MouseOver() {
  if (auto* tooltip = Object().Get<TooltipTrigger>()) tooltip->PointerEntered({});
}

void Clickable::MouseOut() {
  if (auto* tooltip = Object().Get<TooltipTrigger>()) tooltip->PointerExited({});
}

void Clickable::Enabled() { enabledClickables.push_back(this); }
void Clickable::Disabled() { std::erase(enabledClickables, this); }

}  // namespace corvantis
