#pragma once
#include <string>

#include "config/enums/dificulty.h"

namespace corvantis {

struct StoryModulesConfig;

// What a scenario has for each difficulty.
struct ScenarioDifficulty {
  static const ScenarioDifficulty& Of(Dificulty difficulty);

  const char* name;                              // in the names of its files and the keys of its texts
  const char* medal;                             // names its colour and its texts
  std::string StoryModulesConfig::*storyModule;  // starts with the game
};

}  // namespace corvantis
