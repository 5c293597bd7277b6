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

void ClearStation(StackedTag& tag, std::span<const engine::Vector2> stations) {
  const auto covered = std::ranges::find_if(stations, [&](engine::Vector2 station) {
    return std::abs(station.x - tag.position.x) < ON_STATION.x && std::abs(station.y - tag.position.y) < ON_STATION.y;
  });
  if (covered != stations.end()) tag.position.x = covered->x + ON_STATION.x;
}

// A stack reaches to the right as it grows.
bool BelongsTo(const TagStack& stack, const StackedTag& tag) {
  const StackedTag& first = *stack.front();
  if (first.scene || tag.scene) return first.scene == tag.scene;
  const engine::Vector2 gap = tag.position - first.position;
  const float reach = OPEN_STEP * static_cast<float>(std::min(stack.size(), MOST_ALWAYS_OPEN) - 1);
  return gap.x > -TOUCHING.x && gap.x < reach + TOUCHING.x && std::abs(gap.y) < TOUCHING.y;
}

void Spread(const TagStack& stack) {
  const bool isOpen = stack.size() <= MOST_ALWAYS_OPEN || std::ranges::any_of(stack, &StackedTag::opensStack);
  const size_t inRow = isOpen ? std::min(stack.size(), MOST_IN_A_ROW) : stack.size();
  const auto gaps = static_cast<float>(inRow - 1);
  const float step = isOpen ? OPEN_STEP : std::min(CLOSED_STEP, WIDEST_CLOSED / gaps);
  engine::Vector2 start = stack.front()->position;
  if (stack.front()->scene) start -= {step * gaps / 2, BELOW_SCENE};
  for (size_t i = 0; i < stack.size(); ++i) {
    const auto column = static_cast<float>(i % inRow), row = static_cast<float>(i / inRow);
    stack[i]->shownAt = start + engine::Vector2{column * step, -row * OPEN_ROW_STEP};
    stack[i]->isCovered = !isOpen && i + 1 < stack.size();
  }
}

}  // namespace

void StackTags(std::span<StackedTag> tags, std::span<const engine::Vector2> stations) {
  std::vector<TagStack> stacks;
  for (StackedTag& tag : tags) {
    if (tag.isParked && !tag.scene) ClearStation(tag, stations);
    const auto joined = std::ranges::find_if(stacks, [&](const TagStack& stack) { return BelongsTo(stack, tag); });
    (joined == stacks.end() ? stacks.emplace_back() : *joined).push_back(&tag);
  }
  for (const TagStack& stack : stacks) Spread(stack);
}

}  // namespace corvantis
