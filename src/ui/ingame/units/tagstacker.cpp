#include "ui/ingame/units/tagstacker.h"

#include <algorithm>
#include <vector>

#include "ui/toolkit/map/keepclear.h"

namespace corvantis {
namespace {

using engine::Rect;
using engine::Vector2;
using Heap = std::vector<StackedTag*>;  // the latest to come is the last

constexpr Vector2 TOUCHING{32, 48};  // with the number below a mark
constexpr float OPEN_STEP = 38, OPEN_ROW_STEP = 58;
constexpr size_t MOST_SIDE_BY_SIDE = 3, MOST_IN_A_ROW = 6;
constexpr Vector2 BELOW_FACE{4, 4};
// The next row is for scenes with neighbours.
constexpr Vector2 SEATS_BELOW_SCENE[] = {
    {0, -28},         {OPEN_STEP, -28},  {-OPEN_STEP, -28},    {0, -86},
    {OPEN_STEP, -86}, {-OPEN_STEP, -86}, {2 * OPEN_STEP, -28}, {-2 * OPEN_STEP, -28}};
constexpr float SAME_SEAT = 2;
constexpr float STATION = 13, DISC = 28;  // half their marks
constexpr Vector2 REACH{80, 56}, STEP{16, 14};
constexpr float TAG_ROOM = 27, NUMBER_ROOM = 20, DISC_ROOM = 34, SEEN_AHEAD = 1.6f;
constexpr Vector2 NUMBER_BELOW{0, 29};

Vector2 SeatOf(const StackedTag& tag) { return tag.position + *tag.seat; }
bool ShareSeat(const StackedTag& a, const StackedTag& b) { return Distance(SeatOf(a), SeatOf(b)) < SAME_SEAT; }

bool StandTogether(const StackedTag& a, const StackedTag& b) {
  if (a.scene || b.scene) return a.scene == b.scene;
  const Vector2 gap = a.position - b.position;
  return std::abs(gap.x) < TOUCHING.x && std::abs(gap.y) < TOUCHING.y;
}

Rect AreaOfRow(Vector2 first, size_t count) {
  return Rect::FromCorners(AreaOfTag(first).Min(),
                           AreaOfTag(first + Vector2{OPEN_STEP * static_cast<float>(count - 1), 0}).Max());
}

// Gives seats to those who have none.
class Seating {
 public:
  Seating(std::span<StackedTag> tags, std::span<const Vector2> stations, std::span<const Vector2> discs) {
    room_.Clear();
    for (const Vector2 station : stations) room_.AddObstacle(Rect{station.x, station.y, 0, 0}.Grown(STATION));
    for (const Vector2 disc : discs) room_.AddObstacle(Rect{disc.x, disc.y, 0, 0}.Grown(DISC));
    for (StackedTag& tag : tags)
      if (!tag.Drives()) (tag.seat ? seated_ : waiting_).push_back(&tag);
    for (const StackedTag* tag : seated_) room_.AddObstacle(AreaOfTag(SeatOf(*tag)));
  }

  void SeatAll() {
    std::ranges::stable_partition(waiting_, [](const StackedTag* tag) { return tag->scene != nullptr; });
    while (!waiting_.empty()) {
      const StackedTag& first = *waiting_.front();
      const auto others =
          std::ranges::stable_partition(waiting_, [&](const StackedTag* tag) { return StandTogether(first, *tag); });
      const Heap group(waiting_.begin(), others.begin());
      waiting_.erase(waiting_.begin(), others.begin());
      first.scene ? SeatBelowScene(group) : SeatBesideEachOther(group);
    }
  }

 private:
  void Seat(StackedTag& tag, Vector2 place) {
    tag.seat = place - tag.position;
    seated_.push_back(&tag);
  }

  void SeatBelowScene(const Heap& group) {
    for (StackedTag* tag : group) {
      const Vector2 seat = FindSeatBelowScene(*tag);
      Seat(*tag, tag->position + seat);
      room_.AddObstacle(AreaOfTag(tag->position + seat));
    }
  }

  // Beside those of its own scene and clear of others. Where that has enough marks, it joins the one below its foot.
  Vector2 FindSeatBelowScene(const StackedTag& tag) const {
    std::vector<Vector2> own;
    const auto isOwn = [&](Vector2 seat) {
      return std::ranges::any_of(own, [&](Vector2 taken) { return Distance(taken, seat) < SAME_SEAT; });
    };
    for (const StackedTag* other : seated_)
      if (other->scene == tag.scene && !isOwn(*other->seat)) own.push_back(*other->seat);
    if (own.size() >= MOST_SIDE_BY_SIDE) return *std::ranges::min_element(own, {}, &Vector2::Length);
    const auto isFree = [&](Vector2 seat) {
      const Rect area = AreaOfTag(tag.position + seat).Grown(-1);
      return std::ranges::none_of(seated_,
                                  [&](const StackedTag* other) { return area.Overlaps(AreaOfTag(SeatOf(*other))); });
    };
    const auto* free = std::ranges::find_if(SEATS_BELOW_SCENE, isFree);
    return free == std::end(SEATS_BELOW_SCENE) ? *std::ranges::find_if_not(SEATS_BELOW_SCENE, isOwn) : *free;
  }

  // Where nothing is free they join the nearest who stand.
  void SeatBesideEachOther(const Heap& group) {
    if (const StackedTag* heap = HeapAt(*group.front())) return Join(group, *heap);
    const Vector2 place = group.front()->position;
    const auto anywhere = [](Vector2) { return true; };
    const bool areFew = group.size() <= MOST_SIDE_BY_SIDE;
    if (const auto aside = areFew ? room_.StepAside(AreaOfRow(place, group.size()), anywhere) : std::nullopt) {
      for (size_t i = 0; i < group.size(); ++i)
        Seat(*group[i], place + *aside + Vector2{OPEN_STEP * static_cast<float>(i), 0});
      return;
    }
    const auto aside = room_.StepAside(AreaOfTag(place), anywhere);
    const StackedTag* nearest = aside ? nullptr : NearestSeated(place);
    if (nearest) return Join(group, *nearest);
    for (StackedTag* tag : group) Seat(*tag, place + aside.value_or(Vector2()));
  }

  void Join(const Heap& group, const StackedTag& other) {
    const Vector2 place = SeatOf(other);
    for (StackedTag* tag : group) Seat(*tag, place);
  }

  const StackedTag* HeapAt(const StackedTag& tag) const {
    for (const StackedTag* one : seated_)
      if (StandTogether(*one, tag) && std::ranges::any_of(seated_, [&](const StackedTag* other) {
            return other != one && ShareSeat(*other, *one);
          }))
        return one;
    return nullptr;
  }

  const StackedTag* NearestSeated(Vector2 place) const {
    const StackedTag* nearest = nullptr;
    float least = REACH.x;
    for (const StackedTag* one : seated_)
      if (const float distance = Distance(SeatOf(*one), place); !one->scene && distance < least)
        nearest = one, least = distance;
    return nearest;
  }

  static inline KeepClear room_{REACH, STEP};  // its steps are the same in each frame
  Heap seated_, waiting_;
};

std::vector<Heap> FindHeaps(std::span<StackedTag> tags) {
  std::vector<Heap> heaps;
  for (StackedTag& tag : tags) {
    if (tag.Drives()) continue;
    const auto shared = std::ranges::find_if(heaps, [&](const Heap& heap) { return ShareSeat(*heap.front(), tag); });
    (shared == heaps.end() ? heaps.emplace_back() : *shared).push_back(&tag);
  }
  return heaps;
}

// Who is selected, pointed at or taught about lies on top.
void Close(const Heap& heap) {
  const auto rank = [](const StackedTag* tag) {
    return tag->pointedAt > 0 ? 3 : tag->isSelected ? 2 : tag->isTaught ? 1 : 0;
  };
  const auto face = std::ranges::max_element(heap.rbegin(), heap.rend(), {}, rank);
  StackedTag* below = *face == heap.back() ? heap[heap.size() - 2] : heap.back();
  for (StackedTag* tag : heap) {
    using enum StackedTag::Look;
    tag->look = tag == *face ? FACE : tag == below ? BELOW : HIDDEN;
    tag->shownAt = SeatOf(*tag) + (tag == below ? BELOW_FACE : Vector2());
    tag->cell.reset();
  }
}

// Rows of cells, of which one lies on the seat.
struct Grid {
  size_t columns, rows, column, row;

  Vector2 Cell(size_t index) const {
    const auto across = static_cast<float>(index % columns) - static_cast<float>(column);
    const auto down = static_cast<float>(index / columns) - static_cast<float>(row);
    return {across * OPEN_STEP, -down * OPEN_ROW_STEP};
  }
  size_t Own() const { return row * columns + column; }
  size_t CountCovered(Vector2 seat, std::span<const Rect> others) const {
    const Rect area = Rect::FromCorners(AreaOfTag(seat + Cell((rows - 1) * columns)).Min(),
                                        AreaOfTag(seat + Cell(columns - 1)).Max());
    return std::ranges::count_if(others, [&](const Rect& other) { return other.Overlaps(area); });
  }
};

// The one that covers the fewest others; the flattest is the first.
Grid FindGrid(size_t count, Vector2 seat, std::span<const Rect> others) {
  Grid best{};
  size_t least = others.size() + 1;
  for (size_t rows = (count + MOST_IN_A_ROW - 1) / MOST_IN_A_ROW; rows <= count; ++rows) {
    const size_t columns = (count + rows - 1) / rows;
    for (size_t own = 0; own < count && least > 0; ++own) {
      const Grid grid{columns, (count + columns - 1) / columns, own % columns, own / columns};
      if (const size_t covered = grid.CountCovered(seat, others); covered < least) best = grid, least = covered;
    }
  }
  return best;
}

// Around the one pointed at, so that it doesn't flee from the pointer. Who comes later waits until it opens again.
void Open(const Heap& heap, std::span<const Rect> others) {
  const Vector2 seat = SeatOf(*heap.front());
  if (std::ranges::none_of(heap, [](const StackedTag* tag) { return tag->cell.has_value(); })) {
    const Grid grid = FindGrid(heap.size(), seat, others);
    const bool coversOthers = grid.CountCovered(seat, others) > 0;
    StackedTag* own = *std::ranges::max_element(heap, {}, &StackedTag::pointedAt);
    size_t next = 0;
    for (StackedTag* tag : heap) {
      if (tag != own && next == grid.Own()) ++next;
      tag->cell = grid.Cell(tag == own ? grid.Own() : next++);
      tag->coversOthers = coversOthers;
    }
  }
  for (StackedTag* tag : heap) {
    tag->look = tag->cell ? StackedTag::Look::WHOLE : StackedTag::Look::HIDDEN;
    tag->shownAt = SeatOf(*tag) + tag->cell.value_or(Vector2());
  }
}

// One heap is open at a time, or others would lie below it; but two that are selected are both to be seen.
void ShowHeaps(const std::vector<Heap>& heaps, std::span<const Vector2> stations, std::span<const Vector2> discs) {
  const auto pointedAt = [](const Heap& heap) {
    return heap.size() > 1 ? (*std::ranges::max_element(heap, {}, &StackedTag::pointedAt))->pointedAt : 0;
  };
  double latest = 0;
  for (const Heap& heap : heaps) latest = std::max(latest, pointedAt(heap));
  for (const Heap& heap : heaps) {
    for (StackedTag* tag : heap) tag->heapSize = heap.size(), tag->look = StackedTag::Look::WHOLE;
    const bool isOpen =
        (latest > 0 && pointedAt(heap) == latest) || std::ranges::count(heap, true, &StackedTag::isSelected) > 1;
    if (heap.size() == 1) {
      heap[0]->shownAt = SeatOf(*heap[0]), heap[0]->cell.reset();
    } else if (!isOpen) {
      Close(heap);
    } else {
      std::vector<Rect> others;
      for (const Heap& other : heaps)
        if (&other != &heap) others.push_back(AreaOfTag(SeatOf(*other.front())));
      for (const Vector2 disc : discs) others.push_back(Rect{disc.x, disc.y, 0, 0}.Grown(DISC));
      for (const Vector2 station : stations) others.push_back(Rect{station.x, station.y, 0, 0}.Grown(STATION));
      Open(heap, others);
    }
  }
}

// What a mark that drives may not lie on, or under.
struct Passed {
  Vector2 middle;
  float room;  // from there on the middles of both are in sight
};

struct Piece {
  float from, to;
};

// What others take of the line across its way. Pieces that overlap are one.
std::vector<Piece> TakenAcross(const StackedTag& tag, Vector2 left, std::span<const Passed> others) {
  std::vector<Piece> taken, joined;
  for (const auto& [middle, room] : others) {
    const Vector2 gap = middle - tag.position;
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

// The free place across its way that is nearest to this one. It stays on its side of what is taken, unless only the
// other is within reach.
float FindFree(float wanted, float before, const std::vector<Piece>& taken, float reach) {
  float least = -reach, most = reach;
  for (const auto& [from, to] : taken)
    if (from < -reach || (to <= reach && before > (from + to) / 2))
      least = std::max(least, to);
    else
      most = std::min(most, from);
  return std::clamp(std::clamp(wanted, least, std::max(least, most)), -reach, reach);
}

// As near to its way as the others let it. For scenes, which would hide it, it goes farther than for units.
void PassBy(StackedTag& tag, std::span<const Passed> others, std::span<const Passed> scenes) {
  const Vector2 left{-tag.heading.y, tag.heading.x};
  const float before = Dot(tag.shownAt - tag.position, left);
  const float besideAll = FindFree(0, before, TakenAcross(tag, left, others), OPEN_STEP);
  tag.shownAt = tag.position + left * FindFree(besideAll, before, TakenAcross(tag, left, scenes), 2 * OPEN_STEP);
}

// Those on the road lie over all that stands, and the later ones over the earlier. A number may not lie on another
// mark.
void LetDrive(std::span<StackedTag> tags, std::span<const Vector2> discs) {
  std::vector<Passed> placed;
  for (const Vector2 disc : discs) placed.push_back({disc, DISC_ROOM});
  for (const bool drive : {false, true})
    for (StackedTag& tag : tags) {
      if (tag.Drives() != drive || tag.look == StackedTag::Look::HIDDEN) continue;
      if (drive) PassBy(tag, placed, {placed.data(), discs.size()});
      placed.push_back({tag.shownAt, TAG_ROOM});
      if (tag.look != StackedTag::Look::BELOW)
        placed.push_back({tag.shownAt + (drive ? NUMBER_BELOW : -NUMBER_BELOW), NUMBER_ROOM});
    }
}

}  // namespace

void StackTags(std::span<StackedTag> tags, std::span<const Vector2> stations, std::span<const Vector2> discs) {
  for (StackedTag& tag : tags)
    if (tag.Drives()) tag.seat.reset(), tag.cell.reset(), tag.look = StackedTag::Look::WHOLE, tag.heapSize = 1;
  Seating(tags, stations, discs).SeatAll();
  ShowHeaps(FindHeaps(tags), stations, discs);
  LetDrive(tags, discs);
}

}  // namespace corvantis
