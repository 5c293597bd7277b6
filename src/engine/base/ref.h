// A reference to a scene object, a component or another Subscriber that someone else owns.
// It reads as empty from the moment the object is gone.
#pragma once
#include <functional>
#include <memory>
#include <type_traits>

namespace engine {

template <class T>
class Ref {
 public:
  using element_type = T;

  Ref() = default;
  Ref(std::nullptr_t) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(U* object) : pointer_(object) {
    if (object) alive_ = object->Life();
  }
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : Ref(other.Get()) {}

  T* Get() const { return alive_ && *alive_ ? pointer_ : nullptr; }
  T* operator->() const { return Get(); }
  T& operator*() const { return *Get(); }
  explicit operator bool() const { return Get(); }
  operator T*() const { return Get(); }
  bool operator==(const Ref& other) const { return Get() == other.Get(); }
  template <class U>
  bool operator==(U* other) const {
    return Get() == other;
  }
  bool operator==(std::nullptr_t) const { return !Get(); }

 private:
  T* pointer_ = nullptr;
  std::shared_ptr<const bool> alive_;
};

}  // namespace engine
