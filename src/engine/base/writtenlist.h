// A list that remembers the JSON it was last written as. For long lists that seldom change, in graphs that are saved
// often: writing one again takes no more than copying its text.
//   for (const IncidentStats& entry : duty.incidentsStats) …         // reading is as with any list
//   duty.incidentsStats.Change().push_back(entry);                   // changing forgets the text
// So keep no reference to what Change() gives.
#pragma once
#include <cstddef>
#include <initializer_list>
#include <string>
#include <vector>

namespace engine {

template <class T>
class WrittenList {
 public:
  using value_type = T;

  WrittenList() = default;
  WrittenList(std::initializer_list<T> entries) : entries_(entries) {}

  size_t size() const { return entries_.size(); }
  auto begin() const { return entries_.begin(); }
  auto end() const { return entries_.end(); }
  const T& operator[](size_t index) const { return entries_[index]; }

  std::vector<T>& Change() {
    json_.clear();
    return entries_;
  }
  // What reaches it by name can't tell whether it will change anything.
  T& operator[](size_t index) { return Change()[index]; }
  T& emplace_back() { return Change().emplace_back(); }
  void pop_back() { Change().pop_back(); }
  void clear() { Change().clear(); }

  std::string& Json() const { return json_; }  // for the writer; empty: not known

 private:
  std::vector<T> entries_;
  mutable std::string json_;
};

}  // namespace engine
