// An entry for each enumerator, up to the last one, in the order of the declaration:
//   constexpr engine::EnumTable<Urgency::CRITICAL, const char*> COLORS = {{"text", "attention", "critical"}};
// A missing entry doesn't compile, and one beyond the last throws.
#pragma once
#include <array>
#include <cstddef>

namespace engine {

template <auto LAST, class T>
class EnumTable {
  static constexpr size_t SIZE = static_cast<size_t>(LAST) + 1;

 public:
  template <size_t COUNT>
  constexpr EnumTable(const T (&entries)[COUNT]) : entries_(std::to_array(entries)) {
    static_assert(COUNT == SIZE);
  }

  constexpr const T& operator[](decltype(LAST) value) const { return entries_.at(static_cast<size_t>(value)); }
  constexpr auto begin() const { return entries_.begin(); }
  constexpr auto end() const { return entries_.end(); }

 private:
  std::array<T, SIZE> entries_;
};

}  // namespace engine
