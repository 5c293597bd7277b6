#pragma once
#include <cstddef>

namespace engine {

// Texts of mods hold other texts, formats and scripts, and these hold more of them. Whatever is put together from them
// ends soon behind this length, in bytes: far above all that anybody reads, far below what the memory holds.
inline constexpr size_t LONGEST_TEXT = 30'000;

}  // namespace engine
