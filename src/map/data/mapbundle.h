// The imagery of a whole city in one file, which holds the files of its tiles by their names.
#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "engine/base/members.h"

namespace corvantis {

// The first and the last column and row of some tiles.
struct BundleBbox {
  static constexpr const char* typeName = "BundleBbox";
  static void Describe(engine::Members<BundleBbox>& members);

  int64_t startX = 0, startY = 0, endX = -1, endY = -1;

  bool Contains(const BundleBbox& other) const {
    return other.startX >= startX && other.startY >= startY && other.endX <= endX && other.endY <= endY;
  }
};

using MapBundle = std::map<std::string, std::string, std::less<>>;
// The files with the area that the map's data cover, and with the one around all houses and roads of the districts:
// each an engine::Rect in columns and rows of tiles.
inline constexpr const char *MAP_EXTENT = "extent.json", *MAP_SETTLED = "settled.json";

// Throws std::runtime_error where the bytes are damaged.
MapBundle ReadMapBundle(std::string_view bytes);
std::string WriteMapBundle(const MapBundle& bundle);

}  // namespace corvantis
