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
constexpr float TAG_ROOM = 27, NUMBER_ROOM = 20, DISC_ROOM = 34, SEEN_AHEAD = 1.6f;
constexpr engine::Vector2 NUMBER_BELOW{0, 29};
constexpr size_t MOST_IN_A_ROW = 6;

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

// One that was closed stays so when only one leaves: open it would need more room than before.
bool IsAlwaysOpen(const TagStack& stack) {
  const auto wasClosed = [](const StackedTag* tag) { return tag->hidesNumber; };
  return stack.size() + std::ranges::any_of(stack, wasClosed) <= StackedTag::MOST_ALWAYS_OPEN;
}

// It opens to the left, so that the mark on top stays.
void Spread(const TagStack& stack, KeepClear& room) {
  const bool areFew = IsAlwaysOpen(stack);
  const auto gaps = static_cast<float>(stack.size() - 1);
  const float width = areFew ? OPEN_STEP * gaps : std::min(CLOSED_STEP * gaps, WIDEST_CLOSED);
  engine::Vector2 start = stack.front()->position;
  if (stack.front()->scene) start -= {width / 2, BELOW_SCENE};
  const auto area =
      engine::Rect::FromCorners(AreaOfTag(start).Min(), AreaOfTag(start + engine::Vector2{width, 0}).Max());
  engine::Vector2 aside;
  if (stack.front()->scene)
    room.AddObstacle(area);
  else
    start += aside = room.StepAside(area, stack.front()->aside);

  const bool isOpen = areFew || std::ranges::any_of(stack, &StackedTag::opensStack);
  const size_t inRow = isOpen ? MOST_IN_A_ROW : stack.size();
  const float step = isOpen ? OPEN_STEP : width / gaps;
  std::vector<engine::Vector2> stoodAt;
  for (size_t i = 0; i < stack.size(); ++i) {
    stoodAt.push_back(stack[i]->shownAt);
    const size_t above = stack.size() - 1 - i;
    const auto column = static_cast<float>(above % inRow), row = static_cast<float>(above / inRow);
    stack[i]->shownAt = start + engine::Vector2{width - column * step, -row * OPEN_ROW_STEP};
    stack[i]->aside = aside;
    stack[i]->hidesNumber = !isOpen && above > 0;
    stack[i]->isInOpenStack = isOpen;
    stack[i]->stackSize = stack.size();
  }
  if (!isOpen) return;
  const engine::Vector2 way = WayToPointer(stack, stoodAt);
  for (StackedTag* tag : stack) tag->shownAt += way;
}

// What a mark that drives may not lie on, or under.
struct Passed {
  engine::Vector2 middle;
  float room;  // from there on the middles of both are in sight
};

struct Piece {
  float from, to;
};

// What others take of the line across its way. Pieces that overlap are one.
std::vector<Piece> TakenAcross(const StackedTag& tag, engine::Vector2 left, std::span<const Passed> others) {
  std::vector<Piece> taken, joined;
  for (const auto& [middle, room] : others) {
    const engine::Vector2 gap = middle - tag.position;
    const float ahead = Dot(gap, tag.heading) / (room * SEEN_AHEAD), across = Dot(gap, left);
    const float half = room * (1 - ahead * ahead);
    if (half > 0 && std::abs(across) < half + 2 * OPEN_STEP) taken.push_back({across - half, across + half});
  }
  std::ranges::sort(taken, {}, &Piece::from);
  for (const Piece& piece : taken)
    if (joined.empty() || joined.back().to < piece.from)
      joined.push_back(piece);
    else
      joined.back().to = std::max(joined.back().to, piece.to);
  return joined;
}

// It keeps to the side on which it is, as near to its way as the others let it.
void PassBy(StackedTag& tag, std::span<const Passed> others) {
  const engine::Vector2 left{-tag.heading.y, tag.heading.x};
  const float before = Dot(tag.shownAt - tag.position, left);
  float least = -OPEN_STEP, most = OPEN_STEP;
  for (const auto& [from, to] : TakenAcross(tag, left, others))
    if (before > (from + to) / 2)
      least = to;
    else
      most = std::min(most, from);
  const float aside = std::min(std::clamp(0.0f, least, std::max(least, most)), OPEN_STEP);
  tag.shownAt = tag.position + left * aside;
}

// Those on the road lie below all that stands, and the later ones over the earlier. A number may not lie on another
// mark.
void LetDrive(std::span<StackedTag> tags, std::span<const engine::Vector2> discs) {
  std::vector<Passed> placed;
  for (const engine::Vector2 disc : discs) placed.push_back({disc, DISC_ROOM});
  for (const bool drive : {false, true})
    for (StackedTag& tag : tags) {
      if (tag.Drives() != drive) continue;
      if (drive) PassBy(tag, placed);
      placed.push_back({tag.shownAt, TAG_ROOM});
      if (!tag.hidesNumber) placed.push_back({tag.shownAt + (drive ? NUMBER_BELOW : -NUMBER_BELOW), NUMBER_ROOM});
    }
}

}  // namespace

void StackTags(std::span<StackedTag> tags, std::span<const engine::Vector2> stations,
               std::span<const engine::Vector2> discs) {
  std::vector<TagStack> stacks;
  for (StackedTag& tag : tags) {
    if (tag.Drives()) {
      tag.hidesNumber = false;
      continue;
    }
    const auto joined = std::ranges::find_if(stacks, [&](const TagStack& stack) { return BelongsTo(stack, tag); });
    (joined == stacks.end() ? stacks.emplace_back() : *joined).push_back(&tag);
  }
  static KeepClear room(REACH, STEP);  // its steps are the same in each frame
  room.Clear();
  for (const engine::Vector2 station : stations)
    room.AddObstacle(engine::Rect{station.x, station.y, 0, 0}.Grown(STATION));
  std::ranges::stable_partition(stacks, [](const TagStack& stack) { return stack.front()->scene != nullptr; });
  for (const TagStack& stack : stacks) Spread(stack, room);
  LetDrive(tags, discs);
}

}  // namespace corvantis
