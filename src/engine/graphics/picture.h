// Pixels in memory.
#pragma once
#include <cstddef>
#include <cstdint>
#include <vector>

namespace engine {

// Rows from top to bottom, four bytes a pixel: red, green, blue, alpha (not premultiplied).
struct Picture {
  int width = 0, height = 0;
  std::vector<uint8_t> pixels;

  Picture() = default;
  Picture(int width, int height) : width(width), height(height), pixels(static_cast<size_t>(width) * height * 4) {}
  uint8_t* At(int x, int y) { return &pixels[(static_cast<size_t>(y) * width + x) * 4]; }
  const uint8_t* At(int x, int y) const { return &pixels[(static_cast<size_t>(y) * width + x) * 4]; }
};

}  // namespace engine
