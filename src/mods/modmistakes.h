#pragma once

namespace corvantis {

// From now on the log tells so many mistakes of each file of a mod, and of each mod, and no more.
inline constexpr int MOST_MISTAKES_OF_A_FILE = 100, MOST_MISTAKES_OF_A_MOD = 1000;
void TellFewMistakes();

}  // namespace corvantis
