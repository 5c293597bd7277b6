/*
 * Keeps the process-wide tables in which described types are found by type id or by name, and does
 * the work on descriptions that needs no template: inheriting a base's entries, casting along the
 * chain of bases, and turning enumerators into names and back. The tables hold functions that
 * return a type, so registering a type does not build it. Registration and lookup share one mutex,
 * which is released before such a function is called.
 */
#include "engine/base/type.h"

#include <mutex>
#include <stdexcept>
#include <unordered_map>

#include "engine/base/value.h"

namespace engine {
namespace {

// Workers decode described records too.
struct Registry {
  using Getter = const Type& (*)();
  std::mutex mutex;
  std::unordered_map<std::type_index, Getter> byId;
  // The keys are views, so a registered name must last as long as the program.
  std::unordered_map<std::string_view, Getter> byName;

  // The type is described outside the lock: its description may look up others.
  template <class Map, class Key>
  const Type* Find(const Map& map, const Key& key) {
    std::unique_lock lock(mutex);
    const auto found = map.find(key);
    if (found == map.end()) return nullptr;
    const Getter getter = found->second;
    lock.unlock();
    return &getter();
  }
};

// Made on first use, because static objects in other source files register their types in no set
// order. It is never destroyed, so lookups still work while the program exits.
Registry& TheRegistry() {
  static Registry& registry = *new Registry;
  return registry;
}

template <class Entry>
const Entry* FindNamed(const std::vector<Entry>& entries, std::string_view name) {
  // From the end, so that a class's own entry hides its base's.
  for (auto entry = entries.rbegin(); entry != entries.rend(); ++entry)
    if (entry->name == name) return &*entry;
  return nullptr;
}

}  // namespace

namespace detail {

void Register(std::type_index id, const Type& (*type)()) {
  Registry& registry = TheRegistry();
  const std::lock_guard lock(registry.mutex);
  // TypeOf and Registration may both enter the same id; the second simply writes the same function
  // again.
  registry.byId[id] = type;
}

void Register(std::type_index id, std::string_view name, const Type& (*type)()) {
  // Stands before the lock below, as it takes the same mutex and one thread can't lock that twice.
  Register(id, type);
  Registry& registry = TheRegistry();
  const std::lock_guard lock(registry.mutex);
  if (!registry.byName.emplace(name, type).second)
    throw std::logic_error("two described types are named " + std::string(name));
}

void AddMember(Type& type, std::string_view name, const Type& (*of)(), size_t offset) {
  type.members.push_back({name, of, offset});
}

std::shared_ptr<void> Own(void* object, void (*destroy)(void*)) { return {object, destroy}; }

// Replaces the three lists by copies of the base's, so it has to come before the class adds its
// own entries. A member at 8 in a base that begins at 16 ends up at 24.
void Inherit(Type& type, const Type& base, size_t offset) {
  type.base = &base, type.baseOffset = offset;
  type.members = base.members;
  for (Member& member : type.members) member.offset += offset;
  type.properties = base.properties;
  type.functions = base.functions;
  // A base at the very start shares the object's address, so its functions can be used unwrapped.
  if (offset == 0) return;
  // Null stays null instead of becoming a small false address.
  auto at = [offset](void* object) { return object ? static_cast<char*>(object) + offset : nullptr; };
  for (Property& property : type.properties) {
    property.get = [at, get = property.get](void* object) { return get(at(object)); };
    if (property.set)
      property.set = [at, set = property.set](void* object, const Value& value) { set(at(object), value); };
  }
  for (Function& function : type.functions)
    function.call = [at, call = function.call](void* object, const std::vector<Value>& arguments) {
      return call(at(object), arguments);
    };
}

}  // namespace detail

std::shared_ptr<void> Type::Copy(const void* object) const {
  std::shared_ptr<void> copy = create();
  assign(copy.get(), object);
  return copy;
}

// Types are compared by address, which works because TypeOf keeps one object for each C++ type.
bool Type::Is(const Type& other) const {
  for (const Type* type = this; type; type = type->base)
    if (type == &other) return true;
  return false;
}

// Adds up the offsets on the way to the base: with a base at 16 that has its own base at 8, the
// latter is found at object + 24.
void* Type::Cast(void* object, const Type& to) const {
  char* at = static_cast<char*>(object);
  for (const Type* type = this; type; at += type->baseOffset, type = type->base)
    if (type == &to) return at;
  return nullptr;
}

std::shared_ptr<void> Type::Cast(const std::shared_ptr<void>& object, const Type& to) const {
  void* part = object ? Cast(object.get(), to) : nullptr;
  // Points at the part but shares ownership of the whole. An object without an owner gives a part
  // without one, which Value::Write checks for.
  return part ? std::shared_ptr<void>(object, part) : nullptr;
}

const Member* Type::FindMember(std::string_view wanted) const { return FindNamed(members, wanted); }
const Property* Type::FindProperty(std::string_view wanted) const { return FindNamed(properties, wanted); }
const Function* Type::FindFunction(std::string_view wanted) const { return FindNamed(functions, wanted); }

const Type* Type::Find(std::string_view name) { return TheRegistry().Find(TheRegistry().byName, name); }
const Type* Type::Find(std::type_index id) { return TheRegistry().Find(TheRegistry().byId, id); }

std::vector<Enumerator> SplitEnumerators(std::string_view names, const std::vector<int64_t>& values) {
  std::vector<Enumerator> enumerators;
  for (const int64_t value : values) {
    // For "A, B" the end is 1, the name is "A", and skipping the comma and blank leaves "B". When
    // names run out, the remaining values get empty ones.
    const size_t end = std::min(names.find(','), names.size());
    enumerators.push_back({names.substr(0, end), value});
    names.remove_prefix(std::min(names.find_first_not_of(", \n", end), names.size()));
  }
  return enumerators;
}

// Where several enumerators share a value, the first one gives the name. A value without a name
// becomes its number.
std::string NameOf(const std::vector<Enumerator>& enumerators, int64_t value) {
  for (const Enumerator& enumerator : enumerators)
    if (enumerator.value == value) return std::string(enumerator.name);
  return std::to_string(value);
}

std::optional<int64_t> ValueNamed(const std::vector<Enumerator>& enumerators, std::string_view name) {
  for (const Enumerator& enumerator : enumerators)
    if (enumerator.name == name) return enumerator.value;
  return std::nullopt;
}

std::string NamesOf(const std::vector<Enumerator>& enumerators) {
  std::string names;
  for (const Enumerator& enumerator : enumerators) names.append(names.empty() ? "" : "|").append(enumerator.name);
  return names;
}

}  // namespace engine
