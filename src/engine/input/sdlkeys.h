// SDL's keys as the integer codes that the configuration stores.
#pragma once
#include <cstdint>
#include <string>

struct SDL_Keysym;

namespace engine {

// 0 for keys that have no code. A letter that isn't Latin counts as what stands at its place on an American keyboard,
// and so does a sign that has one of the digits 1 to 9 on Shift, as on French ones.
int KeyFromSdl(const SDL_Keysym& key);
// In English: "W", "F1", "Space". The number for a code that no key has.
std::string KeyName(int key);

}  // namespace engine
