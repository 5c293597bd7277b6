#pragma once
#include <algorithm>
#include <iterator>
#include <vector>

namespace corvantis {

// Walks a list from its end. The element that it has just given, and those behind it, may be removed meanwhile:
//   for (Unit* unit : ReverseEnumerator(selected)) Deselect(*unit);
template <class T>
class ReverseEnumerator {
 public:
  explicit ReverseEnumerator(const std::vector<T>& list) : list_(list) {}

  class Iterator {
   public:
    explicit Iterator(const std::vector<T>& list) : list_(list), left_(list.size()) {}
    T operator*() const { return list_[left_ - 1]; }
    void operator++() { left_ = std::min(left_ - 1, list_.size()); }
    bool operator==(std::default_sentinel_t) const { return left_ == 0; }

   private:
    const std::vector<T>& list_;
    size_t left_;
  };
  Iterator begin() const { return Iterator(list_); }
  std::default_sentinel_t end() const { return {}; }

 private:
  const std::vector<T>& list_;
};

}  // namespace corvantis
