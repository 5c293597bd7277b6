// Described objects as JSON, in two forms.
//
// Graphs keep their structure: an object behind several pointers is one object again after reading, in cycles too,
// and one of a derived class comes back as that class. Enumerators stand by name. For saves.
//
// Records are plain: nested values in full, enumerators as numbers, no optional or weak members. A missing record is
// written with zeros in all members. For what web services, configuration files and lists exchange.
//
// In both a member that the text lacks keeps the constructor's value. Text that is no JSON throws
// std::invalid_argument; whatever else is wrong is a problem, and reading goes on.
#pragma once
#include <limits>
#include <string>
#include <string_view>

#include "engine/base/type.h"
#include "engine/data/problem.h"

namespace engine {

enum class JsonLayout { COMPACT, INDENTED };

// Values within values: deeper text is refused, so that it can't exhaust the stack.
inline constexpr int MAX_JSON_NESTING = 256;

// What one text may become, in bytes: two letters may stand for an object of a thousand.
inline constexpr size_t MAX_JSON_MEMORY = 128 << 20;

// An error means that the text can't be read again.
std::string WriteGraph(const Type& type, const void* place, JsonLayout layout, Problems& problems);
// A game that was tampered with mustn't overflow: numbers of 32 bits end at `largest`, on both sides of zero. Infinity
// stays, and what is no number leaves what the constructor made.
inline constexpr double ANY_NUMBER = std::numeric_limits<double>::infinity();
void ReadGraph(const Type& type, void* place, std::string_view text, Problems& problems, double largest = ANY_NUMBER);

// Throws std::invalid_argument for a record that holds itself.
std::string WriteRecord(const Type& type, const void* place, JsonLayout layout = JsonLayout::COMPACT);
// Leaves unknown and unfitting values aside.
void ReadRecord(const Type& type, void* place, std::string_view text);

template <class T>
std::string WriteGraph(const T& object, JsonLayout layout, Problems& problems) {
  return WriteGraph(TypeOf<T>(), &object, layout, problems);
}
// Null where the text says so.
template <class T>
std::shared_ptr<T> ReadGraph(std::string_view text, Problems& problems) {
  std::shared_ptr<T> object;
  ReadGraph(TypeOf<std::shared_ptr<T>>(), &object, text, problems);
  return object;
}
template <class T>
std::string WriteRecord(const T& record, JsonLayout layout = JsonLayout::COMPACT) {
  return WriteRecord(TypeOf<T>(), &record, layout);
}
template <class T>
std::shared_ptr<T> ReadRecord(std::string_view text) {
  std::shared_ptr<T> record;
  ReadRecord(TypeOf<std::shared_ptr<T>>(), &record, text);
  return record;
}

}  // namespace engine
