// What a class tells about its members, once, for everyone who reaches them by name:
// saves, configuration, content files, content scripts, the console, layouts.
//
//   class Squad : public Resource {
//    public:
//     static constexpr const char* typeName = "Squad";
//     static void Describe(engine::Members<Squad>& members);
//     …
//   void Squad::Describe(engine::Members<Squad>& m) {                      // in squad.cpp
//     m.Base<Resource>()("name", &Squad::name)("members", &Squad::members);
//     m.NotSaved("unit", &Squad::unit).Function("AddWater", &Squad::AddWater, engine::CALLABLE);
//   }
//   REGISTER_TYPE(Squad);                 // where files name the type
//
// Describe in the source file, never in the header. Enumerations: ENUMERATORS in enumerators.h.
#pragma once
#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <utility>
#include <vector>

#include "engine/base/enumerators.h"

namespace engine {

class Type;
class Value;
template <class T>
const Type& TypeOf();
template <class T>
class Members;
template <class T>
class Ref;
template <class T>
class Held;

enum class Kind : uint8_t { BOOL, INT, FLOAT, TEXT, ENUM, LIST, MAP, OPTIONAL, SHARED, WEAK, REFERENCE, CLASS };

struct Member {
  std::string_view name;
  const Type& (*type)();
  size_t offset;
  bool saved = true;
  bool secret = false;  // stands in records alone: never shown, never part of a graph
  bool held = false;    // behind a pointer of the record's own

  // How XML documents write it; by default an attribute or an element with the member's name is read.
  struct XmlItem {
    std::string_view element;
    const Type& (*type)();
  };
  std::string_view xmlName;               // empty: the member's
  std::vector<XmlItem> xmlItems = {};     // of a list: the element names of its items and the class each one chooses
  bool xmlFlat = false;                   // the items stand directly in the parent element
  bool xmlText = false;                   // the element's own text
  bool xmlAttribute = false;              // written as an attribute
  bool xmlRequired = false;               // an element without it is a fault
  std::vector<Enumerator> xmlNames = {};  // where enumerators are called otherwise there

  void* In(void* object) const {
    char* place = static_cast<char*>(object) + offset;
    return held ? *reinterpret_cast<void**>(place) : place;
  }
  const void* In(const void* object) const { return In(const_cast<void*>(object)); }
};

// A member that is computed: seen by scripts, the console and layouts, never stored.
struct Property {
  std::string_view name;
  const Type& (*type)();
  std::function<Value(void* object)> get;
  std::function<void(void* object, const Value&)> set;  // none: read only
};

// What a function is offered to; further bits are the console's.
enum Marks : uint32_t { NO_MARKS = 0, CALLABLE = 1 };

struct Function {
  std::string_view name;
  uint32_t marks = 0;
  std::string_view description;
  std::vector<const Type& (*)()> parameters;
  const Type& (*result)() = nullptr;  // none: returns nothing
  // Throws std::invalid_argument where an argument doesn't fit.
  std::function<Value(void* object, const std::vector<Value>& arguments)> call;
};

// The operations of one C++ type, so that code walking an object needs no template.
class Type {
 public:
  std::string_view name;     // of described classes
  std::string_view xmlName;  // of the element that stands for one; empty: the class's name
  Kind kind = Kind::CLASS;
  size_t size = 0;
  bool isSigned = false;
  const Type* base = nullptr;
  size_t baseOffset = 0;
  const Type& (*element)() = nullptr;  // of a list, map, optional or pointer
  const Type& (*key)() = nullptr;      // of a map
  std::vector<Member> members;         // the base's first
  std::vector<Property> properties;
  std::vector<Function> functions;
  std::vector<Enumerator> enumerators;

  // Lists. A list of fixed length gives null when it is full.
  size_t (*count)(const void* list) = nullptr;
  void* (*at)(void* list, size_t index) = nullptr;
  void* (*append)(void* list) = nullptr;
  void (*removeLast)(void* list) = nullptr;          // null: of fixed length
  void (*clear)(void* container) = nullptr;          // lists, maps, optionals, pointers
  std::string& (*json)(const void* list) = nullptr;  // of lists that remember theirs: see writtenlist.h
  // Maps, in their own order.
  void (*visit)(const void* map, const std::function<void(const void* key, const void* value)>&) = nullptr;
  void* (*insert)(void* map, const void* key) = nullptr;  // the value at the key, made when missing
  // Optionals.
  const void* (*content)(const void* optional) = nullptr;  // null: none
  void* (*emplace)(void* optional) = nullptr;
  // Shared and weak pointers and references.
  std::shared_ptr<void> (*get)(const void* pointer) = nullptr;
  void (*set)(void* pointer, std::shared_ptr<void> object) = nullptr;  // the object as its element type

  std::shared_ptr<void> (*create)() = nullptr;           // null: abstract, or needs arguments
  void (*assign)(void* to, const void* from) = nullptr;  // null: can't be copied
  // Of an object seen through this type: its own class and where it begins.
  std::pair<const Type*, void*> (*exact)(void* object) = nullptr;
  // Classes that are written as one text, such as dates.
  std::string (*toText)(const void* object) = nullptr;
  bool (*fromText)(void* object, std::string_view text) = nullptr;

  std::shared_ptr<void> Copy(const void* object) const;  // of what can be created and assigned
  bool Is(const Type& other) const;
  // The part of the object that is `to`; null where this type isn't one.
  void* Cast(void* object, const Type& to) const;
  std::shared_ptr<void> Cast(const std::shared_ptr<void>& object, const Type& to) const;
  const Member* FindMember(std::string_view name) const;
  const Property* FindProperty(std::string_view name) const;
  const Function* FindFunction(std::string_view name) const;

  // Only described classes; null where there is none.
  static const Type* Find(std::string_view name);
  static const Type* Find(std::type_index id);
};

namespace detail {
void Register(std::type_index id, const Type& (*type)());
void Register(std::type_index id, std::string_view name, const Type& (*type)());
void Inherit(Type& type, const Type& base, size_t offset);
// These are compiled here once, not for each described type and member.
void AddMember(Type& type, std::string_view name, const Type& (*of)(), size_t offset);
std::shared_ptr<void> Own(void* object, void (*destroy)(void*));
}  // namespace detail

// Lets files name the type. REGISTER_TYPE stands beside Describe of each class behind a pointer to its base.
template <class T>
struct Registration {
  Registration() { detail::Register(typeid(T), T::typeName, &TypeOf<T>); }
};
#define REGISTER_TYPE(T) static const ::engine::Registration<T> registrationOf##T

// For classes that can't describe themselves: specialise it with `typeName` and `Describe`.
template <class T>
struct Description {};
template <class T>
requires requires(Members<T>& members) {
  T::typeName;
  T::Describe(members);
}
struct Description<T> {
  static constexpr const char* typeName = T::typeName;
  static void Describe(Members<T>& members) { T::Describe(members); }
};
template <class T>
concept Described = requires {
  Description<T>::typeName;
};

template <class T>
class Members {
 public:
  explicit Members(Type& type) : type_(type) {}

  template <class V, class C>
  Members& operator()(std::string_view name, V C::*member) {
    detail::AddMember(type_, name, &TypeOf<V>, Offset<V>(member));
    return *this;
  }
  template <class V, class C>
  Members& operator()(std::string_view name, Held<V> C::*member) {
    detail::AddMember(type_, name, &TypeOf<V>, Offset<Held<V>>(member));
    return Last([](Member& m) { m.held = true; });
  }
  template <class V, class C>
  Members& NotSaved(std::string_view name, V C::*member) {
    (*this)(name, member);
    type_.members.back().saved = false;
    return *this;
  }
  // First of all, so that a class can't lose what its base stores.
  template <class B>
  Members& Base() {
    detail::Inherit(type_, TypeOf<B>(), BaseOffset<B>());
    return *this;
  }

  // These concern the member named last.
  Members& Secret() {
    return Last([](Member& m) { m.secret = true; });
  }
  Members& Xml(std::string_view name) {
    return Last([&](Member& m) { m.xmlName = name; });
  }
  Members& XmlFlat() {
    return Last([](Member& m) { m.xmlFlat = true; });
  }
  Members& XmlText() {
    return Last([](Member& m) { m.xmlText = true; });
  }
  Members& XmlAttribute() {
    return Last([](Member& m) { m.xmlAttribute = true; });
  }
  Members& XmlRequired() {
    return Last([](Member& m) { m.xmlRequired = true; });
  }
  template <class Item>
  Members& XmlItem(std::string_view element) {
    return Last([&](Member& m) { m.xmlItems.push_back({element, &TypeOf<Item>}); });
  }
  template <class E>
  Members& XmlNames(std::initializer_list<std::pair<std::string_view, E>> names) {
    return Last([&](Member& m) {
      for (const auto& [name, value] : names) m.xmlNames.push_back({name, static_cast<int64_t>(value)});
    });
  }
  // This one concerns the class.
  Members& XmlElement(std::string_view name) {
    type_.xmlName = name;
    return *this;
  }

  // Including value.h is up to the source files that use these.
  template <class Get>
  Members& Property(std::string_view name, Get get);
  template <class Get, class Set>
  Members& Property(std::string_view name, Get get, Set set);
  template <class F>
  Members& Function(std::string_view name, F function, uint32_t marks = NO_MARKS, std::string_view description = {});

  Members& Text(std::string (*toText)(const void*), bool (*fromText)(void*, std::string_view)) {
    type_.toText = toText, type_.fromText = fromText;
    return *this;
  }

 private:
  template <class V>
  static size_t Offset(V T::*member) {
    alignas(T) static const char place[sizeof(T)] = {};
    return reinterpret_cast<const char*>(&(reinterpret_cast<const T*>(place)->*member)) - place;
  }
  template <class B>
  static size_t BaseOffset() {
    alignas(T) static const char place[sizeof(T)] = {};
    return reinterpret_cast<const char*>(static_cast<const B*>(reinterpret_cast<const T*>(place))) - place;
  }
  template <class Change>
  Members& Last(Change change) {
    change(type_.members.back());
    return *this;
  }
  Type& type_;
};

namespace detail {

template <class T, template <class...> class Of>
inline constexpr bool is = false;
template <template <class...> class Of, class... A>
inline constexpr bool is<Of<A...>, Of> = true;

template <class T>
concept MapLike = requires(T map) {
  typename T::key_type;
  typename T::mapped_type;
  map.begin();
};
template <class T>
concept ListLike = !std::is_same_v<T, std::string> && requires(T list, size_t i) {
  typename T::value_type;
  list.size();
  list[i];
};

template <class T>
void MakeList(Type& t) {
  using E = typename T::value_type;
  static_assert(!std::is_same_v<T, std::vector<bool>>, "it has no elements to point at: use std::deque<bool>");
  t.kind = Kind::LIST, t.element = &TypeOf<E>;
  t.count = [](const void* l) { return static_cast<const T*>(l)->size(); };
  t.at = [](void* l, size_t i) -> void* { return &(*static_cast<T*>(l))[i]; };
  if constexpr (requires(const T& l) { l.Json(); })
    t.json = [](const void* l) -> std::string& { return static_cast<const T*>(l)->Json(); };
  if constexpr (requires(T l) { l.emplace_back(); }) {
    t.append = [](void* l) -> void* { return &static_cast<T*>(l)->emplace_back(); };
    t.removeLast = [](void* l) { static_cast<T*>(l)->pop_back(); };
    t.clear = [](void* l) { static_cast<T*>(l)->clear(); };
  } else {
    t.append = [](void*) -> void* { return nullptr; };
    t.clear = [](void* l) { *static_cast<T*>(l) = T{}; };
  }
}

template <class T>
void MakeMap(Type& t) {
  using K = typename T::key_type;
  using V = typename T::mapped_type;
  t.kind = Kind::MAP, t.element = &TypeOf<V>, t.key = &TypeOf<K>;
  t.visit = [](const void* m, const std::function<void(const void*, const void*)>& visitor) {
    for (const auto& [key, value] : *static_cast<const T*>(m)) visitor(&key, &value);
  };
  t.insert = [](void* m, const void* key) -> void* {
    return &static_cast<T*>(m)->try_emplace(*static_cast<const K*>(key)).first->second;
  };
  t.count = [](const void* m) { return static_cast<const T*>(m)->size(); };
  t.clear = [](void* m) { static_cast<T*>(m)->clear(); };
}

template <class T>
void MakePointer(Type& t) {
  using E = typename T::element_type;
  t.element = &TypeOf<E>;
  t.clear = [](void* p) { *static_cast<T*>(p) = T(); };
  t.get = [](const void* p) -> std::shared_ptr<void> {
    if constexpr (is<T, std::weak_ptr>)
      return static_cast<const T*>(p)->lock();
    else if constexpr (is<T, std::shared_ptr>)
      return std::const_pointer_cast<std::remove_const_t<E>>(*static_cast<const T*>(p));
    else
      return std::shared_ptr<void>(std::shared_ptr<void>(), static_cast<const T*>(p)->Get());
  };
  t.set = [](void* p, std::shared_ptr<void> o) {
    if constexpr (is<T, Ref>)
      *static_cast<T*>(p) = T(static_cast<E*>(o.get()));
    else
      *static_cast<T*>(p) = std::static_pointer_cast<E>(std::move(o));
  };
}

template <class T>
void MakeClass(Type& t) {
  if constexpr (Described<T>) t.name = Description<T>::typeName;
  if constexpr (std::is_polymorphic_v<T>)
    t.exact = [](void* o) -> std::pair<const Type*, void*> {
      T* object = static_cast<T*>(o);
      if (typeid(*object) == typeid(T)) return {&TypeOf<T>(), o};
      return {Type::Find(typeid(*object)), dynamic_cast<void*>(object)};
    };
}

template <class T>
std::shared_ptr<void> Create() {
  if constexpr (requires(T & object) { object.weak_from_this(); })
    return std::make_shared<T>();
  else
    return Own(new T(), [](void* object) { delete static_cast<T*>(object); });
}

template <class T>
Type Make() {
  Type t;
  if constexpr (!std::is_abstract_v<T>) {
    t.size = sizeof(T);
    if constexpr (std::is_default_constructible_v<T>) t.create = &Create<T>;
    if constexpr (std::is_copy_assignable_v<T>)
      t.assign = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
  }
  if constexpr (std::is_same_v<T, bool>)
    t.kind = Kind::BOOL;
  else if constexpr (std::is_integral_v<T>)
    t.kind = Kind::INT, t.isSigned = std::is_signed_v<T>;
  else if constexpr (std::is_floating_point_v<T>)
    t.kind = Kind::FLOAT;
  else if constexpr (std::is_same_v<T, std::string>)
    t.kind = Kind::TEXT;
  else if constexpr (std::is_enum_v<T>) {
    t.kind = Kind::ENUM, t.isSigned = std::is_signed_v<std::underlying_type_t<T>>;
    if constexpr (requires(T e) { EnumeratorsOf(e); }) t.enumerators = EnumeratorsOf(T{});
  } else if constexpr (is<T, std::optional>) {
    t.kind = Kind::OPTIONAL, t.element = &TypeOf<typename T::value_type>;
    t.clear = [](void* o) { static_cast<T*>(o)->reset(); };
    t.content = [](const void* o) -> const void* {
      const T& optional = *static_cast<const T*>(o);
      return optional ? &*optional : nullptr;
    };
    t.emplace = [](void* o) -> void* { return &static_cast<T*>(o)->emplace(); };
  } else if constexpr (is<T, std::shared_ptr>)
    t.kind = Kind::SHARED, MakePointer<T>(t);
  else if constexpr (is<T, std::weak_ptr>)
    t.kind = Kind::WEAK, MakePointer<T>(t);
  else if constexpr (is<T, Ref>)
    t.kind = Kind::REFERENCE, MakePointer<T>(t);
  else if constexpr (MapLike<T>)
    MakeMap<T>(t);
  else if constexpr (ListLike<T>)
    MakeList<T>(t);
  else
    MakeClass<T>(t);
  return t;
}

}  // namespace detail

template <class T>
const Type& TypeOf() {
  // Two steps, since a description may ask for the type that it describes.
  static Type& type = *new Type(detail::Make<T>());
  static const bool described = [] {
    detail::Register(typeid(T), &TypeOf<T>);
    if constexpr (Described<T>) {
      Members<T> members(type);
      Description<T>::Describe(members);
    }
    return true;
  }();
  (void)described;
  return type;
}

}  // namespace engine
