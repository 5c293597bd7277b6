// An entry for each enumerator, up to the last one, in the order of the declaration:
//   constexpr engine::EnumTable<Urgency::CRITICAL, const char*> COLORS = {{"text", "attention", "critical"}};
// A missing entry doesn't compile, nor does a table that ends before the enumeration.
#pragma once
#include <array>
#include <cstddef>
#include <string_view>
#include <utility>

namespace engine {

// The compiler spells a value "Urgency::CRITICAL", and one that isn't declared "(Urgency)3".
template <auto VALUE>
consteval bool IsDeclared() {
  return std::string_view(__PRETTY_FUNCTION__).find("VALUE = (") == std::string_view::npos;
}

// Of all values below 256, for a static_assert about a table that has an order of its own.
template <class E>
consteval bool AllOf(auto fits) {
  return [&]<size_t... VALUES>(std::index_sequence<VALUES...>) {
    return ((!IsDeclared<static_cast<E>(VALUES)>() || fits(static_cast<E>(VALUES))) && ...);
  }
  (std::make_index_sequence<256>());
}

template <auto LAST, class T>
class EnumTable {
  static constexpr size_t SIZE = static_cast<size_t>(LAST) + 1;

 public:
  template <size_t COUNT>
  constexpr EnumTable(const T (&entries)[COUNT]) : entries_(std::to_array(entries)) {
    static_assert(COUNT == SIZE);
    static_assert(!IsDeclared<static_cast<decltype(LAST)>(SIZE)>(), "LAST isn't the last one");
  }

  constexpr const T& operator[](decltype(LAST) value) const { return entries_.at(static_cast<size_t>(value)); }
  constexpr auto begin() const { return entries_.begin(); }
  constexpr auto end() const { return entries_.end(); }

 private:
  std::array<T, SIZE> entries_;
};

}  // namespace engine
