// Random choices from collections, drawn from the engine's random source.
#pragma once
#include <iterator>
#include <utility>
#include <vector>

namespace corvantis {

// In [0, 1): never 1.
float RandomFraction();
// In [0, count); raises std::out_of_range where count is 0.
size_t RandomIndex(size_t count);
// Different ones out of [0, count), in the order in which they were drawn.
std::vector<size_t> RandomIndices(size_t count, int amount);

// From a vector, array or span that isn't empty.
template <class List>
auto& RandomElement(List& list) {
  return list[RandomIndex(std::size(list))];
}

// From anything that can be walked; a default value where it is empty.
template <class Sequence>
auto RandomElementOrDefault(Sequence&& sequence) {
  using Element = std::iter_value_t<decltype(std::begin(sequence))>;
  const auto count = std::ranges::distance(sequence);
  return count == 0 ? Element{} : Element(*std::ranges::next(std::begin(sequence), RandomIndex(count)));
}

// Without repetition; `amount` may not be above the list's size.
template <class T>
std::vector<T> RandomElements(const std::vector<T>& list, int amount) {
  std::vector<T> drawn;
  for (const size_t index : RandomIndices(list.size(), amount)) drawn.push_back(list[index]);
  return drawn;
}

// Removes the element that it returns.
template <class T>
T DrawRandomElement(std::vector<T>& list) {
  const size_t index = RandomIndex(list.size());
  T element = std::move(list.at(index));
  list.erase(list.begin() + index);
  return element;
}

template <class List>
void Shuffle(List& list) {
  using std::swap;
  for (size_t left = std::size(list); left > 1; --left) swap(list[RandomIndex(left)], list[left - 1]);
}

}  // namespace corvantis
