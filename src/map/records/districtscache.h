// The districts of cities that the player has searched before.
#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>

namespace corvantis {

struct DistrictsData;

std::filesystem::path DistrictsCacheFile(int64_t osmId);
// Null where the city isn't there, or not as a good answer.
std::shared_ptr<DistrictsData> LoadDistrictsDataFromCache(int64_t osmId);

}  // namespace corvantis
