// Which parts of a text run from right to left.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/text/markup.h"

namespace engine {

struct Directions {
  std::vector<uint8_t> levels;  // of each byte, odd ones from right to left; empty where there is no such part
  uint8_t base = 0;             // of the whole text

  uint8_t At(size_t index) const { return levels.empty() ? base : levels[index]; }
};

Directions FindDirections(std::string_view text, const std::vector<TextPiece>& pieces);

// Moves the items of a line from the order of reading to the order from left to right.
void OrderFromLeft(const std::vector<uint8_t>& levels, std::vector<uint32_t>& items);

}  // namespace engine
