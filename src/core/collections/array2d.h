// A two-dimensional array: x from 0 to Width() - 1, y from 0 to Height() - 1.
#pragma once
#include <algorithm>
#include <vector>

namespace corvantis {

template <class T>
class Array2D {
 public:
  Array2D() = default;
  Array2D(int width, int height, const T& value = {})
      : width_(width), height_(height), cells_(static_cast<size_t>(width) * height, value) {}

  int Width() const { return width_; }
  int Height() const { return height_; }
  bool InBounds(int x, int y) const { return x >= 0 && y >= 0 && x < width_ && y < height_; }

  typename std::vector<T>::reference operator()(int x, int y) { return cells_[Index(x, y)]; }
  typename std::vector<T>::const_reference operator()(int x, int y) const { return cells_[Index(x, y)]; }

  // What was at (x, y) is at (y, x).
  Array2D Transpose() const {
    Array2D turned(height_, width_);
    for (int x = 0; x < width_; ++x)
      for (int y = 0; y < height_; ++y) turned(y, x) = (*this)(x, y);
    return turned;
  }
  // A list for each x.
  std::vector<std::vector<T>> ToJaggedArray() const {
    std::vector<std::vector<T>> lists(width_);
    for (int x = 0; x < width_; ++x)
      for (int y = 0; y < height_; ++y) lists[x].push_back((*this)(x, y));
    return lists;
  }

  // All cells, row by row.
  auto begin() { return cells_.begin(); }
  auto end() { return cells_.end(); }
  auto begin() const { return cells_.begin(); }
  auto end() const { return cells_.end(); }

 private:
  size_t Index(int x, int y) const { return static_cast<size_t>(y) * width_ + x; }

  int width_ = 0, height_ = 0;
  std::vector<T> cells_;
};

// Element x of row y goes to (x, y); short rows are filled up with default values.
template <class T>
Array2D<T> ToMultidimensionalTransposedArray(const std::vector<std::vector<T>>& rows) {
  size_t longest = 0;
  for (const auto& row : rows) longest = std::max(longest, row.size());
  Array2D<T> array(static_cast<int>(longest), static_cast<int>(rows.size()));
  for (size_t y = 0; y < rows.size(); ++y) std::copy(rows[y].begin(), rows[y].end(), array.begin() + y * longest);
  return array;
}
// Element y of list x goes to (x, y).
template <class T>
Array2D<T> ToMultidimensionalArray(const std::vector<std::vector<T>>& lists) {
  return ToMultidimensionalTransposedArray(lists).Transpose();
}

}  // namespace corvantis
