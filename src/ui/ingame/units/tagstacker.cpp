#include "ui/ingame/units/tagstacker.h"

#include <algorithm>
#include <vector>

#include "ui/ingame/map/keepclear.h"

namespace corvantis {
namespace {

constexpr engine::Vector2 TOUCHING{32, 48};  // with the number below a mark
constexpr float OPEN_STEP = 38, OPEN_ROW_STEP = 58, CLOSED_STEP = 10;
constexpr float WIDEST_CLOSED = 60;
constexpr float BELOW_SCENE = 28;
constexpr float STATION = 13;  // half its mark
constexpr engine::Vector2 REACH{80, 56}, STEP{16, 14};
constexpr size_t MOST_ALWAYS_OPEN = 3, MOST_IN_A_ROW = 6;

using TagStack = std::vector<StackedTag*>;

bool BelongsTo(const TagStack& stack, const StackedTag& tag) {
  const StackedTag& first = *stack.front();
  if (first.scene || tag.scene) return first.scene == tag.scene;
  const engine::Vector2 gap = tag.position - first.position;
  return std::abs(gap.x) < TOUCHING.x && std::abs(gap.y) < TOUCHING.y;
}

// The way by which all of an open stack go aside, so that the one pointed at doesn't flee from the pointer.
engine::Vector2 WayToPointer(const TagStack& stack, std::span<const engine::Vector2> stoodAt) {
  const auto pointed = std::ranges::max_element(stack, {}, &StackedTag::pointedAt);
  if ((*pointed)->pointedAt == 0) return {};
  return stoodAt[pointed - stack.begin()] - (*pointed)->shownAt;
}

// It opens to the left, so that the mark on top stays.
void Spread(const TagStack& stack, KeepClear& room) {
  const bool areFew = stack.size() <= MOST_ALWAYS_OPEN;
  const auto gaps = static_cast<float>(stack.size() - 1);
  const float width = areFew ? OPEN_STEP * gaps : std::min(CLOSED_STEP * gaps, WIDEST_CLOSED);
  engine::Vector2 start = stack.front()->position;
  if (stack.front()->scene) start -= {width / 2, BELOW_SCENE};
  const auto area =
      engine::Rect::FromCorners(AreaOfTag(start).Min(), AreaOfTag(start + engine::Vector2{width, 0}).Max());
  if (stack.front()->scene)
    room.AddObstacle(area);
  else
    start += room.StepAside(area);

  const bool isOpen = areFew || std::ranges::any_of(stack, &StackedTag::opensStack);
  const size_t inRow = isOpen ? MOST_IN_A_ROW : stack.size();
  const float step = isOpen ? OPEN_STEP : width / gaps;
  std::vector<engine::Vector2> stoodAt;
  for (size_t i = 0; i < stack.size(); ++i) {
    stoodAt.push_back(stack[i]->shownAt);
    const size_t above = stack.size() - 1 - i;
    const auto column = static_cast<float>(above % inRow), row = static_cast<float>(above / inRow);
    stack[i]->shownAt = start + engine::Vector2{width - column * step, -row * OPEN_ROW_STEP};
    stack[i]->isCovered = !isOpen && above > 0;
    stack[i]->isInOpenStack = isOpen;
    stack[i]->stackSize = stack.size();
  }
  if (!isOpen) return;
  const engine::Vector2 way = WayToPointer(stack, stoodAt);
  for (StackedTag* tag : stack) tag->shownAt += way;
}

// By as much as they are close, so that none jumps when two meet.
void StepApart(const TagStack& driving) {
  for (size_t i = 0; i < driving.size(); ++i) {
    float before = 0, after = 0;
    bool isOpen = driving[i]->opensStack;
    for (size_t other = 0; other < driving.size(); ++other) {
      const float closeness = 1 - Distance(driving[i]->position, driving[other]->position) / OPEN_STEP;
      if (other == i || closeness <= 0) continue;
      (other < i ? before : after) += closeness;
      isOpen |= driving[other]->opensStack;
    }
    const float others = std::max(before + after, MOST_ALWAYS_OPEN - 1.0f);
    const float step = isOpen ? OPEN_STEP : OPEN_STEP * (MOST_ALWAYS_OPEN - 1) / others;
    driving[i]->shownAt = driving[i]->position + engine::Vector2{step * before, 0};
    driving[i]->isCovered = step < OPEN_STEP / 2 && after > 0;
  }
}

// Half of a parked mark stays in sight, and it is seen to move all the while.
engine::Vector2 StepAround(engine::Vector2 place, const TagStack& parked) {
  engine::Vector2 step;
  for (const StackedTag* tag : parked) {
    const engine::Vector2 gap = place - tag->shownAt;
    const float distance = gap.Length();
    if (distance < OPEN_STEP)
      step += (distance > 0 ? gap / distance : engine::Vector2{1, 0}) * ((OPEN_STEP - distance) / 2);
  }
  constexpr float LONGEST = OPEN_STEP / 2;
  return place + step * (LONGEST / std::max(step.Length(), LONGEST));
}

}  // namespace

void StackTags(std::span<StackedTag> tags, std::span<const engine::Vector2> stations) {
  TagStack driving, standing;
  std::vector<TagStack> stacks;
  for (StackedTag& tag : tags) {
    const bool drives = !tag.scene && !tag.isParked;
    (drives ? driving : standing).push_back(&tag);
    if (drives) continue;
    const auto joined = std::ranges::find_if(stacks, [&](const TagStack& stack) { return BelongsTo(stack, tag); });
    (joined == stacks.end() ? stacks.emplace_back() : *joined).push_back(&tag);
  }
  static KeepClear room(REACH, STEP);  // its steps are the same in each frame
  room.Clear();
  for (const engine::Vector2 station : stations)
    room.AddObstacle(engine::Rect{station.x, station.y, 0, 0}.Grown(STATION));
  std::ranges::stable_partition(stacks, [](const TagStack& stack) { return stack.front()->scene != nullptr; });
  for (const TagStack& stack : stacks) Spread(stack, room);
  StepApart(driving);
  for (StackedTag* tag : driving) tag->shownAt = StepAround(tag->shownAt, standing);
}

}  // namespace corvantis
