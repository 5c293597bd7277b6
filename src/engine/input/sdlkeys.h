// SDL's keys as the integer codes that the configuration stores.
#pragma once
#include <cstdint>
#include <string>

namespace engine {

// 0 for keys that have no code.
int KeyFromSdl(int32_t sdlKey);
// In English: "W", "F1", "Space". The number for a code that no key has.
std::string KeyName(int key);

}  // namespace engine
