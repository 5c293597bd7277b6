// SDL's keys as the integer codes that the configuration stores.
#pragma once
#include <cstdint>

namespace engine {

// 0 for keys that have no code.
int KeyFromSdl(int32_t sdlKey);

}  // namespace engine
