#include "ui/ingame/map/keepclear.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/box.h"
#include "engine/ui/rectangle.h"
#include "ui/ingame/map/mappin.h"

namespace corvantis {
namespace {

constexpr int FIRST_SCREEN = 10, LAST_SCREEN = 200;  // orders of canvases
constexpr float SIDESTEP_SPEED = 10;                 // shares of the way that is left, a second
constexpr float WORTH_RETURNING = 60;                // pixels

engine::Rect Moved(const engine::Rect& rect, engine::Vector2 by) {
  return {rect.x + by.x, rect.y + by.y, rect.width, rect.height};
}

}  // namespace

KeepClear::KeepClear(engine::Vector2 reach, engine::Vector2 step) {
  const int across = static_cast<int>(reach.x / step.x), down = static_cast<int>(reach.y / step.y);
  for (int x = -across; x <= across; ++x)
    for (int y = -down; y <= down; ++y) steps_.push_back({x * step.x, y * step.y});
  std::ranges::stable_sort(steps_, {}, &engine::Vector2::Length);
}

void KeepClear::AddObstacle(const MapPin& pin, engine::Vector2 size) {
  AddObstacle(engine::Rect::Around(pin.OnCanvas() + pin.offset, size));
}

engine::Vector2 KeepClear::StepAside(const engine::Rect& here) {
  const auto step = StepAside(here, [](engine::Vector2) { return true; });
  if (!step) AddObstacle(here);
  return step.value_or(engine::Vector2());
}

engine::Vector2 KeepClear::StepAside(const engine::Rect& here, engine::Vector2 before) {
  const auto nearest = FreeStep(here, [](engine::Vector2) { return true; });
  const bool keeps = !nearest || (IsFree(Moved(here, before)) && before.Length() < nearest->Length() + WORTH_RETURNING);
  const engine::Vector2 step = keeps ? before : *nearest;
  AddObstacle(Moved(here, step));
  return step;
}

std::optional<engine::Vector2> KeepClear::StepAside(const engine::Rect& here,
                                                    std::function<bool(engine::Vector2 step)> willDo) {
  const auto step = FreeStep(here, willDo);
  if (step) AddObstacle(Moved(here, *step));
  return step;
}

std::optional<engine::Vector2> KeepClear::FreeStep(const engine::Rect& here,
                                                   const std::function<bool(engine::Vector2 step)>& willDo) const {
  const auto free =
      std::ranges::find_if(steps_, [&](engine::Vector2 step) { return IsFree(Moved(here, step)) && willDo(step); });
  return free == steps_.end() ? std::nullopt : std::optional(*free);
}

bool KeepClear::IsFree(const engine::Rect& there) const {
  return std::ranges::none_of(taken_, [&](const engine::Rect& other) { return other.Overlaps(there); });
}

void KeepClear::AddOutside(const engine::Canvas& own) {
  const engine::Vector2 size = own.Size();
  const engine::Rect screen = engine::Rect::Around({}, size);
  for (const engine::Vector2 side : {engine::Vector2{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
    AddObstacle(Moved(screen, {side.x * size.x, side.y * size.y}));
}

void KeepClear::AddPanels(const engine::Canvas& own) {
  for (const engine::Canvas* screen : engine::Canvas::All())
    if (screen->Order() >= FIRST_SCREEN && screen->Order() <= LAST_SCREEN) AddBoxesOf(screen->Object(), own);
}

void KeepClear::AddBoxesOf(const engine::SceneObject& object, const engine::Canvas& own) {
  if (!object.IsActiveSelf()) return;
  if (object.Get<engine::Box>()) return AddObstacle(own.FromScreen(engine::Rectangle::Of(object)->OnScreen()));
  for (const auto& child : object.Children()) AddBoxesOf(*child, own);
}

engine::Vector2 KeepClear::Place(MapPin& pin, const engine::Rect& shape) {
  const engine::Vector2 step = StepAside(Moved(shape, pin.OnCanvas()));
  MoveTo(pin, step);
  return step;
}

void KeepClear::MoveTo(MapPin& pin, engine::Vector2 offset) {
  const bool isThere = Distance(pin.offset, offset) < 0.5f;
  pin.offset = isThere ? offset : Lerp(pin.offset, offset, SIDESTEP_SPEED * engine::TheClock().FrameTime());
}

}  // namespace corvantis
