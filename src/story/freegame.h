#pragma once

namespace corvantis {

class LevelData;

namespace Freegame {

// Between the duties of free play: starts the main stories and side missions that are due, and a random side story.
void FreegameActivateStoryModules(LevelData& level);

}  // namespace Freegame
}  // namespace corvantis
