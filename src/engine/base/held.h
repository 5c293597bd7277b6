// A part of a record that is kept apart from it, so that only who reads the part needs its header:
//   engine::Held<GameConfig> game;   // in the record, which only declares GameConfig
//   devConfig.game->dutyTime         // in a source that includes gameconfig.h
// The record's constructors, assignment and destructor stand in its source. Copies are copies of the whole.
#pragma once

namespace engine {

template <class T>
class Held {
 public:
  Held() : value_(new T) {}
  Held(const Held& other) : value_(new T(*other.value_)) {}
  ~Held() { delete value_; }
  Held& operator=(const Held& other) {
    *value_ = *other.value_;
    return *this;
  }

  T& operator*() { return *value_; }
  const T& operator*() const { return *value_; }
  T* operator->() { return value_; }
  const T* operator->() const { return value_; }

 private:
  T* value_;  // never null
};

}  // namespace engine
