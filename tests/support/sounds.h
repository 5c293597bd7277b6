// Sounds for tests, as the bytes of their files.
#pragma once
#include <cstdint>
#include <string>

// One channel at 8000 Hz; every sample has the same value.
std::string MakeWav(float seconds, int16_t level = 10000);
// Two channels at 44100 Hz; a tone.
std::string MakeOgg(float seconds);
