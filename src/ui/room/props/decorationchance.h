#pragma once
#include "engine/base/chance.h"

namespace corvantis {

// For what is only looked at: a game must run the same without it.
inline engine::RandomSource& DecorationChance() {
  static engine::SeededRandom chance(112);
  return chance;
}

// Of a list that isn't empty.
template <class List>
auto& AnyDecoration(List&& list) {
  return list[DecorationChance().Below(static_cast<int>(std::size(list)))];
}

}  // namespace corvantis
