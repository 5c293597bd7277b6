/*
 * Walks a dotted path through a described object, one step at a time. Follow reads each step but
 * the last through GetAt, which in turn calls Follow with that single step, and hands the last
 * holder to a callback. Reading and writing both ask StepTo first, which knows members, places in
 * lists and keys of maps, and try the type's properties where it finds no type. TextAt builds on
 * both, and turns what it finds into text.
 */
#include "engine/data/path.h"

#include <stdexcept>

#include "engine/data/json.h"

namespace engine {
namespace {

[[noreturn]] void FailAt(std::string_view step) {
  throw std::invalid_argument("there is no \"" + std::string(step) + "\"");
}

// A place that a step leads to; `type` is null where it leads to a property or nowhere.
struct Place {
  const Type* type = nullptr;
  void* at = nullptr;
};

// Keys are compared in their text form, so that a step can name keys that aren't strings. The
// visit runs through the whole map for each look-up.
Place EntryNamed(const Type& map, void* object, std::string_view name) {
  Place place;
  if (HasTextForm(map.key()))
    map.visit(object, [&](const void* key, const void* value) {
      if (ToText(map.key(), key) == name) place = {&map.element(), const_cast<void*>(value)};
    });
  return place;
}

Place StepTo(const Type& type, void* object, std::string_view step) {
  if (type.kind == Kind::MAP) return EntryNamed(type, object, step);
  if (type.kind == Kind::LIST) {
    uint64_t index = 0;
    // With three entries "2" is the last index that leads somewhere; "3" gives an empty place, as
    // does a step that is no number.
    if (!FromText(TypeOf<uint64_t>(), &index, step) || index >= type.count(object)) return {};
    return {&type.element(), type.at(object, index)};
  }
  const Member* member = type.FindMember(step);
  return member ? Place{&member->type(), member->In(object)} : Place{};
}

// Calls with the object that holds the last step, and that step. The objects on the way stay alive meanwhile.
template <class Use>
auto Follow(const Value& object, std::string_view path, Use use) {
  const auto* holder = object.If<Value::Object>();
  const size_t end = path.find('.');
  const std::string_view step = path.substr(0, end);
  if (!holder) FailAt(step);
  if (end == path.npos) return use(*holder->type, holder->pointer.get(), step);
  // For "squads.0.name" this reads "squads" and goes on with "0.name". The temporary value lives
  // until the inner call returns, which keeps the holder's raw pointer valid for `use`.
  return Follow(GetAt(object, step), path.substr(end + 1), use);
}

void Write(const Value& value, const Type& type, void* place) {
  if (value.Write(type, place)) return;
  const std::string* text = value.If<std::string>();
  // JSON is only tried for a string that the type didn't take directly, and only where the type
  // has no text form of its own.
  if (!text || HasTextForm(type)) ThrowMisfit(value, type);
  Problems problems;
  ReadGraph(type, place, *text, problems);
  // Warnings count too. ReadGraph works on the place itself, so what it has changed by now isn't
  // put back.
  if (!problems.empty()) throw std::invalid_argument(ToText(problems));
}

}  // namespace

Value GetAt(const Value& object, std::string_view path) {
  return Follow(object, path, [](const Type& type, void* holder, std::string_view step) {
    if (const Place place = StepTo(type, holder, step); place.type) return Value::Read(*place.type, place.at);
    const Property* property = type.FindProperty(step);
    if (!property) FailAt(step);
    return property->get(holder);
  });
}

void SetAt(const Value& object, std::string_view path, const Value& value) {
  Follow(object, path, [&](const Type& type, void* holder, std::string_view step) {
    if (const Place place = StepTo(type, holder, step); place.type) return Write(value, *place.type, place.at);
    const Property* property = type.FindProperty(step);
    if (!property) FailAt(step);
    if (!property->set) throw std::invalid_argument("\"" + std::string(step) + "\" can't be changed");
    property->set(holder, value);
  });
}

std::string TextAt(const Value& object, std::string_view path) {
  const bool secret = Follow(object, path, [](const Type& type, void*, std::string_view step) {
    const Member* member = type.FindMember(step);
    return member && member->secret;
  });
  // The flag of the member that the last step names decides, before its value is read.
  if (secret) return "(secret)";
  const Value value = GetAt(object, path);
  const auto* held = value.If<Value::Object>();
  if (!held || HasTextForm(*held->type)) return value.ToText();
  Problems problems;
  return WriteGraph(*held->type, held->pointer.get(), JsonLayout::COMPACT, problems);
}

}  // namespace engine
