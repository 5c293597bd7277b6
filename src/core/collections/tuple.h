/*
 * Bundles two to four values into one key that can be compared, hashed and printed. The accessors,
 * the hash and the function given to `Unpack` read the same std::tuple by const reference. Hash
 * and text look through a pointer to its target, while equality compares the pointers themselves.
 */
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <tuple>

#include "core/collections/keytext.h"
#include "engine/text/format.h"

namespace corvantis {

// Two to four values that stay as they were put together. A value may be absent: an empty pointer or std::optional.
template <class... Items>
class Tuple {
  static_assert(sizeof...(Items) >= 2 && sizeof...(Items) <= 4);
  static constexpr bool IS_PAIR = sizeof...(Items) == 2;

 public:
  Tuple() = default;
  Tuple(Items... items) : items_(std::move(items)...) {}

  const auto& Item1() const { return std::get<0>(items_); }
  const auto& Item2() const { return std::get<1>(items_); }
  // Bodies in a class template are only compiled when used, so a pair may lack these two items
  // until someone calls them.
  const auto& Item3() const { return std::get<2>(items_); }
  const auto& Item4() const { return std::get<3>(items_); }
  const auto& x() const requires IS_PAIR { return Item1(); }
  const auto& y() const requires IS_PAIR { return Item2(); }

  bool operator==(const Tuple&) const = default;
  // "Tuple(3, 4)"
  std::string ToString() const requires IS_PAIR { return "Tuple(" + TextOf(x()) + ", " + TextOf(y()) + ")"; }
  int32_t GetHashCode() const {
    uint32_t hash = 17;
    // The fold runs from left to right, so order counts: item hashes 3 and 4 give 17 * 23 + 3 =
    // 394, then 394 * 23 + 4 = 9066. Unsigned arithmetic wraps on overflow, where int would be
    // undefined.
    Unpack([&](const Items&... items) { ((hash = hash * 23 + HashOf(items)), ...); });
    return static_cast<int32_t>(hash);
  }
  // Calls the function with the values.
  template <class Function>
  decltype(auto) Unpack(Function&& function) const {
    return std::apply(std::forward<Function>(function), items_);
  }

 private:
  template <class Item>
  static std::string TextOf(const Item& item) {
    if constexpr (requires { *item; })
      return item ? TextOf(*item) : "";
    else if constexpr (std::is_arithmetic_v<Item>)
      return engine::Format("{0}", item);
    else
      return KeyText(item);
  }
  template <class Item>
  static uint32_t HashOf(const Item& item) {
    // An absent item shares its hash with a present one that hashes to 0; operator== still tells
    // them apart.
    if constexpr (requires { *item; })
      return item ? HashOf(*item) : 0;
    else
      return static_cast<uint32_t>(std::hash<Item>()(item));
  }

  std::tuple<Items...> items_;
};

}  // namespace corvantis
