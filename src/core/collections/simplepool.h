// Keeps used objects, such as lists with their memory, for the next one who needs one.
#pragma once
#include <functional>
#include <utility>
#include <vector>

namespace corvantis {

template <class T>
class SimplePool {
 public:
  // Run on each object that comes back.
  explicit SimplePool(std::function<void(T&)> clearFunction = {}) : clear_(std::move(clearFunction)) {}

  // The one returned last, or a new one.
  T GetObject() {
    if (objects_.empty()) return T();
    T object = std::move(objects_.back());
    objects_.pop_back();
    return object;
  }
  void ReturnObject(T object) {
    if (clear_) clear_(object);
    objects_.push_back(std::move(object));
  }

 private:
  std::vector<T> objects_;
  std::function<void(T&)> clear_;
};

}  // namespace corvantis
