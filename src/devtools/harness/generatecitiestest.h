// Starts one game on a random district after the other, and keeps a picture and a row of a table of each.
#pragma once
#include <filesystem>
#include <string>

#include "engine/base/routine.h"

namespace corvantis {

class DistrictBounds;

namespace GenerateCitiesTest {

inline constexpr int MOST_CITIES = 200;  // in the folder, over all runs

std::filesystem::path Directory();  // in the player's folder
std::string Row(int num, const DistrictBounds& district, double seconds, int retries, int tiles);
// For the scene loader to run.
engine::Routine Generate(int count);

}  // namespace GenerateCitiesTest

}  // namespace corvantis
