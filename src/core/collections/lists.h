// Changes to lists that come up all over the game.
#pragma once
#include <algorithm>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace corvantis {

// Logs and answers false when one of the two isn't a place in a list of this size.
bool CanMove(size_t size, int oldIndex, int newIndex);

// `newIndex` counts in the list without the element. Places outside the list are logged and change nothing.
template <class T>
void Move(std::vector<T>& list, int oldIndex, int newIndex) {
  if (!CanMove(list.size(), oldIndex, newIndex)) return;
  T moved = std::move(list[oldIndex]);
  list.erase(list.begin() + oldIndex);
  list.insert(list.begin() + newIndex, std::move(moved));
}

template <class T>
void AddDistinct(std::vector<T>& list, const T& item) {
  if (std::find(list.begin(), list.end(), item) == list.end()) list.push_back(item);
}
template <class T, class Sequence>
void AddDistinctRange(std::vector<T>& list, const Sequence& items) {
  for (const T& item : items) AddDistinct(list, item);
}

// Whatever the case; -1 where there is none.
int IndexOfString(const std::vector<std::string>& list, std::string_view text);
inline bool ContainsString(const std::vector<std::string>& list, std::string_view text) {
  return IndexOfString(list, text) >= 0;
}

// Removes the first equal element, if any; std::erase removes all.
template <class T>
void SafeRemove(std::vector<T>& list, const T& element) {
  const auto found = std::find(list.begin(), list.end(), element);
  if (found != list.end()) list.erase(found);
}

// By a comparison that is negative where its first argument comes first. Equal ones keep their order. Unlike
// std::sort it stays inside the list whatever the comparison answers.
template <class T, class Compare>
void SortWith(std::vector<T>& list, Compare compare) {
  const auto precedes = [&](const T& x, const T& y) { return compare(x, y) < 0; };
  for (auto next = list.begin(); next != list.end(); ++next)
    std::rotate(std::upper_bound(list.begin(), next, *next, precedes), next, next + 1);
}

// For handing out elements in turn: moves the index on, back to 0 at the end. Fails for an empty list.
template <class List>
auto& NextElement(List& list, int& currentIndex) {
  if (++currentIndex >= static_cast<int>(list.size())) currentIndex = 0;
  return list.at(currentIndex);
}

}  // namespace corvantis
