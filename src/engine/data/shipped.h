// Small XML documents of the data folder that the game can do without.
#pragma once
#include <string>

#include "engine/base/type.h"

namespace engine {

// Problems are logged, and leave the object as far as it was read.
void ReadShipped(const Type& type, void* object, const std::string& path);

template <class T>
T ReadShipped(const std::string& path) {
  T object;
  ReadShipped(TypeOf<T>(), &object, path);
  return object;
}

}  // namespace engine
