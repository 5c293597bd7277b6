#pragma once
#include "level/leveldata.h"
#include "story/storymodule.h"

// For a test of free play that must not be disturbed by the shipped stories.
inline void RemoveSideStories(corvantis::LevelData& level) {
  const auto isSideStory = [](const auto& module) {
    const auto& offer = module->freegameSpecification;
    return offer && offer->tier != corvantis::FreegameTier::CONTROL && !module->IsInProgress();
  };
  std::erase_if(level.storyModulesList, isSideStory);
  std::erase_if(level.currentStoryModulesList, isSideStory);
}
