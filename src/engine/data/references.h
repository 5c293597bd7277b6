// Numbers for the objects of a graph that is being written as JSON.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

class Type;

// Which objects need a number shows only at the end of the graph: until then the places are kept where one may have to
// go, and each reference stands as "null". So the graph is walked once.
class References {
 public:
  // The object's index, and whether it is met for the first time as one that is written.
  std::pair<uint32_t, bool> Own(const Type& type, const void* object);
  uint32_t IndexOf(const Type& type, const void* object);

  // The place behind the object's opening brace, or behind the "null".
  void MarkStart(uint32_t object, size_t place) { marks_.push_back({place, object, false}); }
  void MarkReference(uint32_t object, size_t place) { marks_.push_back({place, object, true}); }

  size_t MarkCount() const { return marks_.size(); }

  // The text with its numbers. References to objects that it doesn't hold stay "null".
  std::string Resolve(std::string_view text) const;

 private:
  struct Slot {
    const void* object = nullptr;
    const Type* type = nullptr;  // a member can begin where its owner does
    uint32_t index = 0;
  };
  struct Mark {
    size_t place;
    uint32_t object;
    bool reference;
  };
  Slot& Find(const Type& type, const void* object);
  void Grow();

  // Open addressing: a look-up touches one place in memory. With the standard map they took a third of a save's time.
  std::vector<Slot> slots_ = std::vector<Slot>(256);
  std::vector<char> written_;  // by index
  std::vector<Mark> marks_;
};

}  // namespace engine
