#pragma once
#include <cstddef>

namespace engine {

// Of every "id" in a document, in bytes. Saves hold ids again and again.
inline constexpr size_t LONGEST_ID = 100;

}  // namespace engine
