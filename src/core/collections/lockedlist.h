// A list that threads may share: each operation is whole, a sequence of them is not.
#pragma once
#include <algorithm>
#include <mutex>
#include <optional>
#include <vector>

namespace corvantis {

template <class T>
class LockedList {
 public:
  void Add(T item) {
    const std::lock_guard lock(mutex_);
    list_.push_back(std::move(item));
  }
  // The first equal one, if any.
  void Remove(const T& item) {
    const std::lock_guard lock(mutex_);
    const auto found = std::find(list_.begin(), list_.end(), item);
    if (found != list_.end()) list_.erase(found);
  }
  int Count() const {
    const std::lock_guard lock(mutex_);
    return static_cast<int>(list_.size());
  }
  std::vector<T> ToList() const {
    const std::lock_guard lock(mutex_);
    return list_;
  }
  // The predicate runs under the lock and may use the list.
  template <class Predicate>
  std::optional<T> GetFirst(Predicate predicate) const {
    const std::lock_guard lock(mutex_);
    const auto found = std::find_if(list_.begin(), list_.end(), predicate);
    return found == list_.end() ? std::nullopt : std::optional<T>(*found);
  }

 private:
  mutable std::recursive_mutex mutex_;
  std::vector<T> list_;
};

}  // namespace corvantis
