// A value whose type is known only at run time: what scripts, the console and layouts hand to members and
// functions. Objects are held by pointer; one that its owner keeps is valid for the length of the call.
#pragma once
#include <stdexcept>
#include <string>
#include <tuple>
#include <variant>
#include <vector>

#include "engine/base/type.h"

namespace engine {

class Value {
 public:
  struct Object {
    const Type* type = nullptr;
    std::shared_ptr<void> pointer;  // lists, maps and enumerators too
    bool isConst = false;           // nobody may change it through this value, nor what it leads to
    bool operator==(const Object& other) const { return pointer == other.pointer; }
  };
  using Data = std::variant<std::monostate, bool, int32_t, int64_t, float, double, std::string, Object>;

  Value() = default;
  Value(bool value) : data(value) {}
  Value(int32_t value) : data(value) {}
  Value(int64_t value) : data(value) {}
  Value(float value) : data(value) {}
  Value(double value) : data(value) {}
  Value(std::string value) : data(std::move(value)) {}
  Value(const char* value) : data(std::string(value)) {}
  // An object seen as `type`; none for null.
  Value(const Type& type, std::shared_ptr<void> pointer, bool isConst = false);

  // What stands at `place`. A class, list or map is not copied but pointed at.
  static Value Read(const Type& type, const void* place, bool isConst = false);
  // Stores this value, converted; false where it doesn't fit. Texts are read as numbers, truth values,
  // enumerators and dates; numbers widen and narrow only without loss.
  bool Write(const Type& type, void* place) const;

  template <class T>
  static Value Of(T&& value);
  // Throws std::invalid_argument where the value doesn't fit.
  template <class T>
  T To() const;

  bool IsNone() const { return data.index() == 0; }
  bool IsConst() const { return If<Object>() && If<Object>()->isConst; }
  template <class T>
  const T* If() const {
    return std::get_if<T>(&data);
  }
  // The object as this class, or null.
  template <class T>
  T* As() const {
    const Object* object = If<Object>();
    return object ? static_cast<T*>(object->type->Cast(object->pointer.get(), TypeOf<T>())) : nullptr;
  }
  // The type of what it holds; null for none.
  const Type* GetType() const;
  std::string ToText() const;
  bool operator==(const Value&) const = default;

  Data data;
};

// Scalars, enumerators and classes with a text form as text and back, free of the locale.
std::string ToText(const Type& type, const void* place);
bool FromText(const Type& type, void* place, std::string_view text);
bool HasTextForm(const Type& type);
// A whole number or an enumerator; unsigned ones of 64 bits wrap.
int64_t ReadInteger(const Type& type, const void* place);
// What messages call a value of this type: "whole number", "POLICE|FIRE".
std::string NameOfType(const Type& type);

[[noreturn]] void ThrowMisfit(const Value& value, const Type& wanted);

template <class T>
Value Value::Of(T&& value) {
  using V = std::remove_cvref_t<T>;
  if constexpr (std::is_same_v<V, Value>)
    return value;
  else if constexpr (std::is_constructible_v<Data, V> && !std::is_pointer_v<V>)
    return Value(std::forward<T>(value));
  else if constexpr (std::is_pointer_v<V>) {
    using E = std::remove_pointer_t<V>;
    using C = std::remove_const_t<E>;
    const std::shared_ptr<void> unowned(std::shared_ptr<void>(), const_cast<C*>(value));
    return value ? Value(TypeOf<C>(), unowned, std::is_const_v<E>) : Value();
  } else if constexpr (detail::is<V, std::shared_ptr>) {
    using E = typename V::element_type;
    using C = std::remove_const_t<E>;
    return Value(TypeOf<C>(), std::const_pointer_cast<C>(value), std::is_const_v<E>);
  } else if constexpr (std::is_lvalue_reference_v<T> || std::is_arithmetic_v<V>)
    return Read(TypeOf<V>(), &value, std::is_const_v<std::remove_reference_t<T>>);
  else
    return Value(TypeOf<V>(), std::make_shared<V>(std::forward<T>(value)));
}

template <class T>
T Value::To() const {
  if constexpr (std::is_same_v<T, Value>)
    return *this;
  else if constexpr (std::is_pointer_v<T>) {
    if (IsNone()) return nullptr;
    const bool isAllowed = std::is_const_v<std::remove_pointer_t<T>> || !IsConst();
    if (T object = As<std::remove_const_t<std::remove_pointer_t<T>>>(); object && isAllowed) return object;
    ThrowMisfit(*this, TypeOf<std::remove_const_t<std::remove_pointer_t<T>>>());
  } else {
    T result{};
    if (!Write(TypeOf<T>(), &result)) ThrowMisfit(*this, TypeOf<T>());
    return result;
  }
}

namespace detail {

template <class R, class Call>
Value ResultOf(Call&& call) {
  if constexpr (std::is_void_v<R>) {
    call();
    return {};
  } else
    return Value::Of<R>(call());
}

// The type that a script sees for a parameter or result: pointers and references to a class as the class.
template <class A>
using Plain = std::remove_cv_t<std::remove_pointer_t<std::remove_cvref_t<A>>>;
// What is made of an argument before the call.
template <class A>
using Held = std::conditional_t<std::is_lvalue_reference_v<A> && !std::is_const_v<std::remove_reference_t<A>>,
                                std::remove_reference_t<A>*, std::remove_cvref_t<A>>;
template <class A>
decltype(auto) Give(Held<A>& held) {
  if constexpr (std::is_pointer_v<Held<A>> && std::is_reference_v<A> &&
                !std::is_pointer_v<std::remove_reference_t<A>>) {
    if (!held) throw std::invalid_argument("an object is missing");
    return (*held);
  } else
    return std::move(held);
}

template <class C, class R, class... A, class Call>
void Fill(Function& function, Call call) {
  function.parameters = {&TypeOf<Plain<A>>...};
  if constexpr (!std::is_void_v<R>) function.result = &TypeOf<Plain<R>>;
  function.call = [call](void* object, const std::vector<Value>& arguments) {
    if (arguments.size() != sizeof...(A)) throw std::invalid_argument("wrong number of arguments");
    return [&]<size_t... I>(std::index_sequence<I...>) {
      std::tuple<Held<A>...> held{arguments[I].template To<Held<A>>()...};
      return ResultOf<R>([&]() -> R { return call(static_cast<C*>(object), Give<A>(std::get<I>(held))...); });
    }
    (std::index_sequence_for<A...>());
  };
}
template <class C, class B, class R, class... A>
void Fill(Function& f, R (B::*method)(A...)) {
  Fill<C, R, A...>(
      f, [method](C* object, auto&&... a) -> R { return (object->*method)(std::forward<decltype(a)>(a)...); });
}
template <class C, class B, class R, class... A>
void Fill(Function& f, R (B::*method)(A...) const) {
  Fill<C, R, A...>(
      f, [method](C* object, auto&&... a) -> R { return (object->*method)(std::forward<decltype(a)>(a)...); });
}
template <class C, class R, class... A>
void Fill(Function& f, R (*function)(A...)) {
  Fill<C, R, A...>(f, [function](C*, auto&&... a) -> R { return function(std::forward<decltype(a)>(a)...); });
}

}  // namespace detail

template <class T>
template <class F>
Members<T>& Members<T>::Function(std::string_view name, F function, uint32_t marks, std::string_view description) {
  engine::Function& added = type_.functions.emplace_back();
  added.name = name, added.marks = marks, added.description = description;
  detail::Fill<T>(added, function);
  return *this;
}

template <class T>
template <class Get>
Members<T>& Members<T>::Property(std::string_view name, Get get) {
  using R = std::invoke_result_t<Get, T*>;
  type_.properties.push_back({name, &TypeOf<detail::Plain<R>>,
                              [get](void* o) { return Value::Of<R>(std::invoke(get, static_cast<T*>(o))); }, nullptr});
  return *this;
}

template <class T>
template <class Get, class Set>
Members<T>& Members<T>::Property(std::string_view name, Get get, Set set) {
  Property(name, get);
  using V = std::remove_cvref_t<std::invoke_result_t<Get, T*>>;
  type_.properties.back().set = [set](void* o, const Value& value) {
    std::invoke(set, static_cast<T*>(o), value.To<V>());
  };
  return *this;
}

}  // namespace engine
