// A short history that drops its oldest entry and can tell whether it goes to and fro between two.
#pragma once
#include <algorithm>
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

  // The newest entry, and the newest that the predicate holds for; null where there is none.
  T* First() { return items_.empty() ? nullptr : &items_.front(); }
  template <class Predicate>
  const T* FirstOrDefault(Predicate predicate) const {
    const auto found = std::ranges::find_if(items_, predicate);
    return found == items_.end() ? nullptr : &*found;
  }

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
  std::vector<T> items_;  // the newest first
};

}  // namespace corvantis
