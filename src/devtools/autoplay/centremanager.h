// What the player for tests does between two duties, by the requests that the screens make.
#pragma once
#include <memory>

namespace corvantis {

class LevelData;
class StartGameStrategy;
struct AutoplayOptions;

namespace CentreManager {

// The scenario, or else a junior's game, in as many neighbouring districts as the points buy.
std::shared_ptr<StartGameStrategy> NewGame(const AutoplayOptions& options);
// The level to go on with; null where no district can be added.
std::shared_ptr<LevelData> AddDistricts();
// Sends spare squads to live in districts that lack their service. They take a while to get there.
void SpreadSquads();
// For who can't pause: one for all districts, once they are many.
void HireDispatcherForLargeCity();
// As a developer would: whatever the career and the money allow.
void GiveAllDistrictsDispatchers();

}  // namespace CentreManager
}  // namespace corvantis
