// A short history that drops its oldest entry and can tell whether it goes to and fro between two.
#pragma once
#include <stdexcept>
#include <utility>
#include <vector>

namespace corvantis {

template <class T>
class FixedSizeQueue {
 public:
  explicit FixedSizeQueue(size_t size) : size_(size) {
    if (size == 0) throw std::invalid_argument("Can't create 0-size FixedSizeQueue");
    items_.reserve(size);
  }
  FixedSizeQueue(size_t size, T firstItem) : FixedSizeQueue(size) { Enqueue(std::move(firstItem)); }

  // The newest first.
  const std::vector<T>& Items() const { return items_; }
  T& Newest() { return items_.at(0); }

  void Enqueue(T item) {
    if (items_.size() == size_) items_.pop_back();
    items_.insert(items_.begin(), std::move(item));
  }
  void Clear() { items_.clear(); }

  // Full, with every entry equal to the last but one before it.
  bool IsLooped() const {
    if (size_ < 3 || items_.size() < size_) return false;
    for (size_t i = 2; i < size_; ++i)
      if (!(items_[i] == items_[i - 2])) return false;
    return true;
  }

 private:
  size_t size_;
  std::vector<T> items_;
};

}  // namespace corvantis
