// Finds out which units share a place on the map. More than three at one place are a heap: one mark with its number and
// a count, which opens under the pointer. In pixels of the canvas, with y up.
#pragma once
#include <optional>
#include <span>
#include <vector>

#include "ui/toolkit/map/marklayout.h"

namespace corvantis {

struct StackedTag {
  engine::Vector2 position;
  const void* scene = nullptr;  // those of one scene gather below its mark
  bool isParked = false;        // the short stops of a patrol don't count

  // Seen from its position. Those who share one are a heap.
  std::optional<engine::Vector2> seat;
  std::optional<engine::Vector2> cell;  // in a heap that is open, seen from the seat
  double pointedAt = 0;                 // the heap that was pointed at last is open
  bool isSelected = false, isTaught = false;
  engine::Vector2 heading{0, 1};  // of one that drives

  engine::Vector2 shownAt;  // in the last frame; then where it goes
  // Of a closed heap one is the face, one shows its edge below it, and the rest isn't seen.
  enum class Look { WHOLE, FACE, BELOW, HIDDEN };
  Look look = Look::WHOLE;
  size_t heapSize = 1;
  bool coversOthers = false;  // its open heap found no room

  bool Drives() const { return !scene && !isParked; }
};

// Of one frame. Whoever has a seat keeps it.
class UnitHeaps {
 public:
  explicit UnitHeaps(std::span<StackedTag> tags);
  // One for each heap, and for those who come together.
  void AddMarks(std::vector<MapMark*>& marks);
  // Once these have their places, the units get theirs. Those on the road then pass by all that stands.
  void Show(MarkLayout& layout);

 private:
  using Heap = std::vector<StackedTag*>;  // the latest to come is the last
  struct Group {
    Heap tags;
    MapMark mark = {};
    engine::Vector2 step = {};  // from one to the next, where they stand in a row
  };
  std::vector<Heap> FindHeaps() const;
  Group& GroupFor(const StackedTag& tag);
  static void Prepare(Group& group, bool asRow);
  void TakeSeats(Group& group, MarkLayout& layout);
  engine::Vector2 NearestSeat(const Group& group) const;
  static void Close(const Heap& heap);
  static void Open(const Heap& heap, const MarkLayout& layout);
  static void PassBy(StackedTag& tag, MarkLayout& layout);

  std::span<StackedTag> tags_;
  std::vector<Group> groups_;
};

}  // namespace corvantis
