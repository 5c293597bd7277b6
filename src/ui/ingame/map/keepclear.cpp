#include "ui/ingame/map/keepclear.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "ui/ingame/map/mappin.h"

namespace corvantis {
namespace {

constexpr float SIDESTEP_SPEED = 10;  // shares of the way that is left, a second

engine::Rect Around(engine::Vector2 middle, engine::Vector2 size) {
  return engine::Rect::FromCorners(middle - size / 2, middle + size / 2);
}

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

void KeepClear::AddObstacle(const MapPin& pin, engine::Vector2 size) { taken_.push_back(Around(pin.OnCanvas(), size)); }

void KeepClear::Place(MapPin& pin, engine::Vector2 size) {
  const engine::Vector2 step = StepAside(Around(pin.OnCanvas(), size));
  const bool isThere = Distance(pin.offset, step) < 0.5f;
  pin.offset = isThere ? step : Lerp(pin.offset, step, SIDESTEP_SPEED * engine::TheClock().FrameTime());
}

engine::Vector2 KeepClear::StepAside(const engine::Rect& here) {
  const auto free = std::ranges::find_if(steps_, [&](engine::Vector2 step) {
    const engine::Rect there = Moved(here, step);
    return std::ranges::none_of(taken_, [&](const engine::Rect& other) { return other.Overlaps(there); });
  });
  const engine::Vector2 step = free == steps_.end() ? engine::Vector2() : *free;
  taken_.push_back(Moved(here, step));
  return step;
}

}  // namespace corvantis
