#pragma once
#include <memory>

namespace corvantis {

class DistrictsData;
class LevelData;

// The level as it is to be loaded with all these districts, which it has paid for; a promotion is used up by it.
// Throws std::invalid_argument, before anything has changed, where a district is missing.
std::shared_ptr<LevelData> TakeDistricts(const DistrictsData& districts, int costInCareerPoints);

}  // namespace corvantis
