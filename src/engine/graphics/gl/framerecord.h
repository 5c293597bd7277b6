// All that a frame is drawn from, value after value: where two frames have equal records they look the same.
// Structs are taken apart by `auto& [every, member]` to be recorded, so that one with a new member doesn't compile
// until somebody has thought of the record.
#pragma once
#include <cstddef>
#include <memory>
#include <type_traits>
#include <vector>

#include "engine/graphics/drawlist.h"
#include "engine/graphics/texture.h"

namespace engine {

class FrameRecord {
 public:
  template <typename... T>
  void Add(const T&... values) {
    static_assert((std::is_trivially_copyable_v<T> && ...));
    (Append(&values, sizeof values), ...);
  }
  template <typename T>
  void Add(const std::vector<T>& values) {
    static_assert(std::is_trivially_copyable_v<T>);
    Add(values.size());
    Append(values.data(), values.size() * sizeof(T));
  }
  void Add(const std::shared_ptr<Texture>& texture) { Add(texture ? texture->Revision() : 0); }
  void Add(const DrawList& list) {
    for (const auto& [texture, clip, transform, kind, first, count] : list.Batches()) {
      Add(texture);
      Add(clip, transform, kind, first, count);
    }
    Add(list.Vertices());
    Add(list.Indices());
    Add(list.Boxes());
    Add(list.Rings());
    Add(list.Polygons());
    Add(list.Lines());
    Add(list.Points());
  }
  void Clear() { bytes_.clear(); }
  bool operator==(const FrameRecord&) const = default;

 private:
  void Append(const void* data, size_t size) {
    const auto* bytes = static_cast<const std::byte*>(data);
    bytes_.insert(bytes_.end(), bytes, bytes + size);
  }

  std::vector<std::byte> bytes_;
};

}  // namespace engine
