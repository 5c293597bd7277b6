// Finds out which units share a place on the map. More than three at one place are a heap: one mark with its number and
// a count, which opens under the pointer. In pixels of the canvas, with y up.
#pragma once
#include <optional>
#include <span>
#include <vector>

#include "ui/toolkit/map/marklayout.h"

namespace corvantis {

// The mark of one unit.
struct StackedTag {
  engine::Vector2 position;     // of the unit
  const void* scene = nullptr;  // units at one scene gather below its mark
  bool isParked = false;        // the short stops of a patrol don't count

  // The mark's place, seen from its position. Marks that share a seat are a heap.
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

// Whether a mark is farther from its place than usual, and not because others stand between them in a row.
bool StandsApart(engine::Vector2 place, engine::Vector2 mark, const MarkLayout& layout);

// The heaps of one frame. A unit that has a seat keeps it, until it can come back from afar.
class UnitHeaps {
 public:
  explicit UnitHeaps(std::span<StackedTag> tags);
  // Adds a mark for each heap, and for units that come to a place together.
  void AddMarks(std::vector<MapMark*>& marks);
  // Once these marks have their places, each unit gets its own. Units on the road then pass by all that stands.
  void Show(MarkLayout& layout);

 private:
  using Heap = std::vector<StackedTag*>;  // the latest to come is the last
  // Units that have one seat, or look for their seats together.
  struct Group {
    Heap tags;
    MapMark mark = {};
    engine::Vector2 step = {};  // from one seat to the next, in a row
  };
  std::vector<Heap> FindHeaps() const;
  Group& GroupFor(const StackedTag& tag);
  static void Prepare(Group& group, bool asRow);
  void TakeSeats(Group& group, MarkLayout& layout);
  static void ComeBack(Group& group, MarkLayout& layout);
  engine::Vector2 NearestSeat(const Group& group) const;
  static void Close(const Heap& heap);
  static void Open(const Heap& heap, const MarkLayout& layout);
  static void PassBy(StackedTag& tag, MarkLayout& layout);

  std::span<StackedTag> tags_;
  std::vector<Group> groups_;
};

}  // namespace corvantis
