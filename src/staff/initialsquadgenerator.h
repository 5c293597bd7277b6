// The squads that the player gets for free.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "catalogue/objecttype.h"

namespace corvantis {

class CityArea;
class District;
class LevelData;
class Squad;
class VehicleType;

namespace InitialSquadGenerator {

// Adds to the current level what the city's career points have newly earned. New districts get them in turns.
void GenerateSquads(const CityArea& city);
// Adds one for each of these vehicle types.
void GenerateSquads(const std::vector<std::string>& vehicleIds);

// A full squad that isn't in the level yet.
std::shared_ptr<Squad> GenerateRandom(const LevelData& level, const std::string& vehicleId);
// With one of the unlocked vehicles of this service; null where there is none.
std::shared_ptr<Squad> GenerateRandom(const LevelData& level, ObjectType type);

// Those of the city that its data list for the level's stage of the career.
std::vector<std::shared_ptr<District>> GetNewDistricts(const LevelData& level, const CityArea& city);

// Sorted by service. The level remembers the thresholds: each gives its vehicles once.
std::vector<std::shared_ptr<VehicleType>> GetAvailableVehiclesToAdd(LevelData& level, int cityCareerPoints);

}  // namespace InitialSquadGenerator
}  // namespace corvantis
