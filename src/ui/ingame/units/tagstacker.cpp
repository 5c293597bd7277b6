#include "ui/ingame/units/tagstacker.h"

#include <algorithm>
#include <vector>

namespace corvantis {
namespace {

constexpr engine::Vector2 TOUCHING{32, 48};  // with the number below a mark
constexpr float OPEN_STEP = 38, OPEN_ROW_STEP = 58, CLOSED_STEP = 10;
constexpr float WIDEST_CLOSED = 60;
constexpr float BELOW_SCENE = 28;
constexpr engine::Vector2 ON_STATION{31, 26};
constexpr size_t MOST_ALWAYS_OPEN = 3, MOST_IN_A_ROW = 6;

using TagStack = std::vector<StackedTag*>;
using Places = std::span<const engine::Vector2>;

// Where it is, or else on the right of the station that it would cover.
engine::Vector2 BesideStation(engine::Vector2 place, Places stations) {
  for (const engine::Vector2 station : stations)
    if (std::abs(station.x - place.x) < ON_STATION.x && std::abs(station.y - place.y) < ON_STATION.y)
      return {station.x + ON_STATION.x, place.y};
  return place;
}

// A stack reaches to the right as it grows.
bool BelongsTo(const TagStack& stack, const StackedTag& tag) {
  const StackedTag& first = *stack.front();
  if (first.scene || tag.scene) return first.scene == tag.scene;
  const engine::Vector2 gap = tag.position - first.position;
  const float reach = OPEN_STEP * static_cast<float>(std::min(stack.size(), MOST_ALWAYS_OPEN) - 1);
  return gap.x > -TOUCHING.x && gap.x < reach + TOUCHING.x && std::abs(gap.y) < TOUCHING.y;
}

void Spread(const TagStack& stack, Places stations) {
  const bool isOpen = stack.size() <= MOST_ALWAYS_OPEN || std::ranges::any_of(stack, &StackedTag::opensStack);
  const size_t inRow = isOpen ? std::min(stack.size(), MOST_IN_A_ROW) : stack.size();
  const auto gaps = static_cast<float>(inRow - 1);
  const float step = isOpen ? OPEN_STEP : std::min(CLOSED_STEP, WIDEST_CLOSED / gaps);
  engine::Vector2 start = stack.front()->position;
  if (stack.front()->scene) start -= {step * gaps / 2, BELOW_SCENE}, stations = {};
  for (size_t i = 0; i < stack.size(); ++i) {
    const bool beginsRow = i % inRow == 0;
    const engine::Vector2 next = beginsRow ? start - engine::Vector2{0, OPEN_ROW_STEP * static_cast<float>(i / inRow)}
                                           : stack[i - 1]->shownAt + engine::Vector2{step, 0};
    stack[i]->shownAt = BesideStation(next, stations);
    stack[i]->isCovered = !isOpen && i + 1 < stack.size();
  }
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

void StackTags(std::span<StackedTag> tags, Places stations) {
  TagStack driving, standing;
  std::vector<TagStack> stacks;
  for (StackedTag& tag : tags) {
    const bool drives = !tag.scene && !tag.isParked;
    (drives ? driving : standing).push_back(&tag);
    if (drives) continue;
    if (!tag.scene) tag.position = BesideStation(tag.position, stations);
    const auto joined = std::ranges::find_if(stacks, [&](const TagStack& stack) { return BelongsTo(stack, tag); });
    (joined == stacks.end() ? stacks.emplace_back() : *joined).push_back(&tag);
  }
  for (const TagStack& stack : stacks) Spread(stack, stations);
  StepApart(driving);
  for (StackedTag* tag : driving) tag->shownAt = StepAround(tag->shownAt, standing);
}

}  // namespace corvantis
