#pragma once
#include <memory>

namespace corvantis {

class DistrictsData;
class LevelData;

// Pays for new districts, in a campaign with the promotion, and returns the level that is to be loaded with all these.
// Throws std::invalid_argument, before anything has changed, where a district is missing.
std::shared_ptr<LevelData> TakeDistricts(const DistrictsData& districts, int costInCareerPoints);

}  // namespace corvantis
