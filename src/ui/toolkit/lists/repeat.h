// For short rows of things that need no class of their own: seats, stars, the lines of a table.
//   const auto dots = Repeat(*dotTemplate_, seats);
//   Repeat(*lineTemplate_, costs, [](engine::SceneObject& line, const Cost& cost) { SetText(line, "name", cost.name);
//   });
#pragma once
#include <ranges>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/sceneobject.h"
#include "ui/toolkit/lists/rowstocome.h"

namespace corvantis {

// Shows so many copies of a template, behind it. Those of earlier calls are used again.
std::vector<engine::SceneObject*> Repeat(engine::SceneObject& original, size_t count);

template <std::ranges::sized_range Items, class Fill>
void Repeat(engine::SceneObject& original, Items&& items, Fill fill) {
  const auto copies = Repeat(original, std::ranges::size(items));
  auto copy = copies.begin();
  for (auto&& item : items) fill(**copy++, item);
}

// The same for large rows that may be many: the rest comes bit by bit (rowstocome.h). `fill` is kept until then.
void RepeatBitByBit(engine::SceneObject& original, size_t count, RowsToCome::MakeRows make);
template <class Item, class Fill>
void RepeatBitByBit(engine::SceneObject& original, std::vector<Item> items, Fill fill) {
  const size_t count = items.size();
  auto make = [&original, items = std::move(items), fill, next = size_t{0}](size_t count) mutable {
    const auto copies = Repeat(original, next + count);
    for (; next < copies.size(); ++next) fill(*copies[next], items[next]);
  };
  RepeatBitByBit(original, count, std::move(make));
}

// The element of this name below the object; throws where there is none.
engine::SceneObject& Part(engine::SceneObject& object, std::string_view name);
template <class T>
T& Part(engine::SceneObject& object, std::string_view name) {
  return *Part(object, name).Get<T>();
}
// Gives that element's Text a key or a text; an empty one hides it.
void SetText(engine::SceneObject& object, std::string_view name, std::string keyOrText);

}  // namespace corvantis
