// Searches that the standard library lacks.
#pragma once
#include <algorithm>
#include <functional>
#include <iterator>
#include <optional>
#include <ranges>
#include <type_traits>

namespace corvantis {

namespace detail {
// Not a number comes before every number, so that the order is a whole one.
template <class TKey>
bool Precedes(const TKey& a, const TKey& b) {
  if constexpr (std::is_floating_point_v<TKey>)
    return a < b || (a != a && b == b);
  else
    return a < b;
}

template <class Sequence, class Selector, class Better>
auto AnyBest(Sequence&& source, Selector& selector, Better better) {
  auto next = std::begin(source);
  const auto end = std::end(source);
  std::optional<std::iter_value_t<decltype(next)>> result;
  if (next == end) return result;
  auto best = next;
  auto bestKey = std::invoke(selector, *next);
  while (++next != end) {
    auto key = std::invoke(selector, *next);
    if (!better(key, bestKey)) continue;
    best = next;
    bestKey = std::move(key);
  }
  result.emplace(*best);
  return result;
}
}  // namespace detail

// The first element whose key is the largest; nothing where there are no elements. The selector is a function or a
// member, asked once for each element: so its keys may be costly, or drawn at random.
template <class Sequence, class Selector>
auto AnyMaxBy(Sequence&& source, Selector selector) {
  return detail::AnyBest(source, selector, [](const auto& a, const auto& b) { return detail::Precedes(b, a); });
}
// The same for the smallest key.
template <class Sequence, class Selector>
auto AnyMinBy(Sequence&& source, Selector selector) {
  return detail::AnyBest(source, selector, [](const auto& a, const auto& b) { return detail::Precedes(a, b); });
}

// The position of the first of the largest elements; nothing where there are no elements.
template <class Sequence>
std::optional<int> AnyMaxIndex(Sequence&& source) {
  const auto largest = std::ranges::max_element(source, detail::Precedes<std::ranges::range_value_t<Sequence>>);
  if (largest == std::ranges::end(source)) return std::nullopt;
  return static_cast<int>(std::ranges::distance(std::ranges::begin(source), largest));
}

template <class Sequence>
auto FirstOrNullable(Sequence&& source) {
  std::optional<std::ranges::range_value_t<Sequence>> first;
  if (const auto begin = std::ranges::begin(source); begin != std::ranges::end(source)) first = *begin;
  return first;
}

// The position of the first element that the predicate holds for; -1 where there is none.
template <class Sequence, class Predicate>
int AnyIndex(Sequence&& source, Predicate predicate) {
  int index = 0;
  for (auto&& element : source) {
    if (std::invoke(predicate, element)) return index;
    ++index;
  }
  return -1;
}

}  // namespace corvantis
