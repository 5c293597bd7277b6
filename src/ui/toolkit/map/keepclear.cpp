/*
 * Finds places where pins and labels overlap nothing, in two ways. StepAside tries a sorted list
 * of offsets against taken_ and marks_ and adds the place it settles on to taken_, so obstacles
 * and marks must be added first, and earlier callers get the nearer places. Spread instead pushes
 * a group of labels apart in rounds, out of taken_ and into the screen, without adding them. Place
 * and MoveTo let a pin glide to its step over several frames.
 */
#include "ui/toolkit/map/keepclear.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/clock.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/box.h"
#include "engine/ui/rectangle.h"
#include "ui/toolkit/map/mappin.h"

namespace corvantis {
namespace {

constexpr int FIRST_SCREEN = 10, LAST_SCREEN = 200;  // orders of canvases
constexpr float SIDESTEP_SPEED = 10;                 // shares of the way that is left, a second
constexpr float WORTH_RETURNING = 60;                // pixels

engine::Rect Moved(const engine::Rect& rect, engine::Vector2 by) {
  return {rect.x + by.x, rect.y + by.y, rect.width, rect.height};
}

engine::Rect AreaOf(const MapPin& pin, engine::Vector2 size) {
  return engine::Rect::Around(pin.OnCanvas() + pin.offset, size);
}

// Beside each other or one above the other, as they lie already, and on the sides on which their places are.
void PushApart(engine::Rect& one, engine::Rect& other, engine::Vector2 gap, bool mayStandBeside) {
  constexpr float MORE = 4;  // pixels, or they would only come near to the end
  const float across = std::min(one.Right(), other.Right()) - std::max(one.x, other.x);
  const float down = std::min(one.Top(), other.Top()) - std::max(one.y, other.y);
  // Two labels of 100 by 20 that overlap by 30 and 15 part sideways, as 0.3 is less than 0.75: by
  // 34 in all, 17 each. The sign of the gap keeps each on its own side.
  const engine::Vector2 way = mayStandBeside && across / one.width < down / one.height
                                  ? engine::Vector2{std::copysign(across + MORE, gap.x), 0}
                                  : engine::Vector2{0, std::copysign(down + MORE, gap.y)};
  one = Moved(one, way / 2);
  other = Moved(other, way / -2);
}

engine::Rect PushedInto(const engine::Rect& label, const engine::Rect& screen) {
  // A label wider than the screen would put clamp's upper limit below its lower one; std::max
  // prevents that, and the label starts at the screen's edge.
  return {std::clamp(label.x, screen.x, std::max(screen.x, screen.Right() - label.width)),
          std::clamp(label.y, screen.y, std::max(screen.y, screen.Top() - label.height)), label.width, label.height};
}

// Over the obstacle's nearest edge that leaves room for it on the screen.
engine::Rect PushedOut(const engine::Rect& label, const engine::Rect& obstacle, const engine::Rect& screen) {
  engine::Rect nearest = label;
  float least = INFINITY;
  // A label from 90 to 130 and an obstacle from 100 to 200 give -30 to the left and 110 to the
  // right. If no side has room, the label stays where it is.
  for (const engine::Vector2 way : {engine::Vector2{obstacle.x - label.Right(), 0},
                                    {obstacle.Right() - label.x, 0},
                                    {0, obstacle.y - label.Top()},
                                    {0, obstacle.Top() - label.y}}) {
    const engine::Rect there = Moved(label, way);
    if (way.Length() < least && PushedInto(there, screen) == there) nearest = there, least = way.Length();
  }
  return nearest;
}

}  // namespace

KeepClear::KeepClear(engine::Vector2 reach, engine::Vector2 step) {
  const int across = static_cast<int>(reach.x / step.x), down = static_cast<int>(reach.y / step.y);
  for (int x = -across; x <= across; ++x)
    for (int y = -down; y <= down; ++y) steps_.push_back({x * step.x, y * step.y});
  // FreeStep takes the first that fits, so the order by length makes it the nearest. A reach of
  // 100 by 50 with steps of 50 gives 5 times 3 of them, and the one of length 0 comes first.
  std::ranges::stable_sort(steps_, {}, &engine::Vector2::Length);
}

void KeepClear::AddObstacle(const MapPin& pin, engine::Vector2 size) { AddObstacle(AreaOf(pin, size)); }
void KeepClear::AddMark(const MapPin& pin, engine::Vector2 size) { AddMark(AreaOf(pin, size)); }

engine::Vector2 KeepClear::StepAside(const engine::Rect& here) {
  const auto step = StepAside(here, [](engine::Vector2) { return true; });
  // Without a free place it stays where it is, and later ones must still avoid it.
  if (!step) AddObstacle(here);
  return step.value_or(engine::Vector2());
}

std::optional<engine::Vector2> KeepClear::StepAside(const engine::Rect& here, engine::Vector2 before) {
  const auto nearest = FreeStep(here, [](engine::Vector2) { return true; });
  if (!nearest) return std::nullopt;
  // Keeps a label from jumping to and fro: with the nearest step at 30 an old one of 80 is kept if
  // still free, one of 100 is given up.
  const bool keeps = IsFree(Moved(here, before)) && before.Length() < nearest->Length() + WORTH_RETURNING;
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

std::optional<engine::Vector2> KeepClear::StepAsideWithin(const engine::Rect& room, const engine::Rect& here) {
  const engine::Rect withEdges = room.Grown(1);
  return StepAside(here, [&](engine::Vector2 step) { return withEdges.Contains(Moved(here, step)); });
}

std::optional<engine::Vector2> KeepClear::FreeStep(const engine::Rect& here,
                                                   const std::function<bool(engine::Vector2 step)>& willDo) const {
  for (const bool mayHideMarks : {false, true}) {
    const auto free = std::ranges::find_if(
        steps_, [&](engine::Vector2 step) { return IsFree(Moved(here, step), mayHideMarks) && willDo(step); });
    if (free != steps_.end()) return *free;
    // Without marks the second pass would find nothing new.
    if (marks_.empty()) break;
  }
  return std::nullopt;
}

bool KeepClear::IsFree(const engine::Rect& there, bool mayHideMarks) const {
  const auto covers = [&](const engine::Rect& other) { return other.Overlaps(there); };
  return std::ranges::none_of(taken_, covers) && (mayHideMarks || std::ranges::none_of(marks_, covers));
}

void KeepClear::AddOutside(const engine::Canvas& own) {
  const engine::Vector2 size = own.Size();
  // For a canvas of 100 by 50 the wall is 300 by 150; moved right by 200 it spans 50 to 350 and
  // begins just at the canvas's edge.
  const engine::Rect wall = engine::Rect::Around({}, size * 3);  // the corners count, too
  for (const engine::Vector2 side : {engine::Vector2{2, 0}, {-2, 0}, {0, 2}, {0, -2}})
    AddObstacle(Moved(wall, {side.x * size.x, side.y * size.y}));
}

void KeepClear::AddPanels(const engine::Canvas& own) {
  for (const engine::Canvas* screen : engine::Canvas::All())
    if (screen->Order() >= FIRST_SCREEN && screen->Order() <= LAST_SCREEN) AddBoxesOf(screen->Object(), own);
}

void KeepClear::AddBoxesOf(const engine::SceneObject& object, const engine::Canvas& own) {
  if (!object.IsActiveSelf()) return;
  // A Box stands for all that is below it, so its children aren't searched.
  if (object.Get<engine::Box>()) return AddObstacle(own.FromScreen(engine::Rectangle::Of(object)->OnScreen()));
  for (const auto& child : object.Children()) AddBoxesOf(*child, own);
}

engine::Vector2 KeepClear::Place(MapPin& pin, const engine::Rect& shape) {
  // Starts from the pin's own place without its offset, or each frame would build on the last
  // step.
  const engine::Vector2 step = StepAside(Moved(shape, pin.OnCanvas()));
  MoveTo(pin, step);
  return step;
}

void KeepClear::MoveTo(MapPin& pin, engine::Vector2 offset) {
  // Lerp covers only a share of the way: at 60 frames a second a sixth, so 60 pixels become 50.
  // The last half pixel is jumped, or the glide would never end.
  const bool isThere = Distance(pin.offset, offset) < 0.5f;
  pin.offset = isThere ? offset : Lerp(pin.offset, offset, SIDESTEP_SPEED * engine::TheClock().FrameTime());
}

void KeepClear::Spread(std::span<engine::Rect> labels, const engine::Rect& screen) const {
  constexpr int MOST_ROUNDS = 100;
  std::vector<Spreading> inSight;
  // The centre at the start is kept as the label's place, so later rounds push in the same
  // direction. Labels that IsFarBelowPanel sorts out stay as they are, and the others don't make
  // way for them.
  for (engine::Rect& label : labels)
    if (!IsFarBelowPanel(label, screen)) inSight.push_back({&label, label.Center()});
  for (int round = 0; round < MOST_ROUNDS; ++round)
    if (!SpreadOnce(inSight, screen, round % 10 < 7)) return;  // a full row needs another one
}

bool KeepClear::SpreadOnce(std::span<const Spreading> labels, const engine::Rect& screen, bool mayStandBeside) const {
  bool hasMoved = false;
  for (size_t i = 0; i < labels.size(); ++i)
    for (size_t k = i + 1; k < labels.size(); ++k)
      if (labels[i].label->Overlaps(*labels[k].label)) {
        PushApart(*labels[i].label, *labels[k].label, labels[i].place - labels[k].place, mayStandBeside);
        hasMoved = true;
      }
  for (const auto& [label, place] : labels) {
    for (const engine::Rect& obstacle : taken_)
      if (label->Overlaps(obstacle)) *label = PushedOut(*label, obstacle, screen), hasMoved = true;
    *label = PushedInto(*label, screen);
  }
  return hasMoved;
}

bool KeepClear::IsFarBelowPanel(const engine::Rect& label, const engine::Rect& screen) const {
  constexpr float MOST = 60;  // pixels that a label steps aside for a panel
  // In the middle of a panel of 400 by 300 a label of 100 by 20 would have to go 160 up or down,
  // so it counts as far below.
  return std::ranges::any_of(taken_, [&](const engine::Rect& panel) {
    return panel.Overlaps(label) && Distance(PushedOut(label, panel, screen).Center(), label.Center()) > MOST;
  });
}

}  // namespace corvantis
