/*
 * Gives each pair of object and type an index while a graph is written, and puts numbers into the
 * finished text. Own and IndexOf share a hash table and the written flags; Resolve combines these
 * with the marks.
 */
#include "engine/data/references.h"

namespace engine {

std::pair<uint32_t, bool> References::Own(const Type& type, const void* object) {
  const uint32_t index = IndexOf(type, object);
  return {index, !std::exchange(written_[index], true)};
}

uint32_t References::IndexOf(const Type& type, const void* object) {
  // Growing comes first, as it would invalidate the slot's reference. It also keeps free slots in
  // the table, without which Find might never end.
  if (written_.size() * 2 >= slots_.size()) Grow();
  Slot& slot = Find(type, object);
  if (!slot.object) {
    slot = {object, &type, static_cast<uint32_t>(written_.size())};
    written_.push_back(false);
  }
  return slot.index;
}

std::string References::Resolve(std::string_view text) const {
  constexpr size_t NULL_LENGTH = 4;  // what stands for a reference
  std::vector<uint32_t> numbers(written_.size());
  uint32_t last = 0;
  // Numbers start at 1 and follow the first reference to each written object; 0 means that none is
  // needed.
  for (const Mark& mark : marks_)
    if (mark.reference && written_[mark.object] && !numbers[mark.object]) numbers[mark.object] = ++last;
  std::string resolved;
  resolved.reserve(text.size() + marks_.size() * 8);
  size_t from = 0;
  for (const Mark& mark : marks_) {
    if (!numbers[mark.object]) continue;
    // Marks must ascend by place, or this length would wrap around. A reference's mark lies behind
    // its "null", whose four characters are dropped.
    resolved.append(text, from, mark.place - from - (mark.reference ? NULL_LENGTH : 0));
    const std::string number = std::to_string(numbers[mark.object]);
    if (mark.reference)
      resolved.append("{\"$ref\":").append(number).append("}");
    else
      resolved.append("\"$id\":").append(number).append(text[mark.place] == '}' ? "" : ",");
    from = mark.place;
  }
  return resolved.append(text, from);
}

References::Slot& References::Find(const Type& type, const void* object) {
  // Neighbours in memory, mostly written one after the other, stay close together; whole blocks are scattered.
  const auto address = reinterpret_cast<uintptr_t>(object);
  // Within a block of 32 KiB, addresses 32 bytes apart start at adjacent slots: 0x1000 gives 128
  // and 0x1020 gives 129, before the block's share is added.
  size_t place = (address >> 5) + ((address >> 15) * 0x9E3779B97F4A7C15u >> 32);
  for (;; ++place) {
    Slot& slot = slots_[place & (slots_.size() - 1)];
    if (!slot.object || (slot.object == object && slot.type == &type)) return slot;
  }
}

void References::Grow() {
  // From 256 to 1024 and so on: the size stays a power of two, which the mask in Find needs.
  const std::vector<Slot> old = std::exchange(slots_, std::vector<Slot>(slots_.size() * 4));
  for (const Slot& slot : old)
    if (slot.object) Find(*slot.type, slot.object) = slot;
}

}  // namespace engine
