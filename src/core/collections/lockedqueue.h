// A queue that threads may share: each operation is whole, a sequence of them is not.
#pragma once
#include <deque>
#include <mutex>
#include <stdexcept>

namespace corvantis {

template <class T>
class LockedQueue {
 public:
  void Enqueue(T item) {
    const std::lock_guard lock(mutex_);
    queue_.push_back(std::move(item));
  }
  // Fails when the queue is empty, which another thread may have brought about since `Count`.
  T Dequeue() {
    const std::lock_guard lock(mutex_);
    if (queue_.empty()) throw std::out_of_range("the queue is empty");
    T item = std::move(queue_.front());
    queue_.pop_front();
    return item;
  }
  int Count() const {
    const std::lock_guard lock(mutex_);
    return static_cast<int>(queue_.size());
  }

 private:
  mutable std::mutex mutex_;
  std::deque<T> queue_;
};

}  // namespace corvantis
