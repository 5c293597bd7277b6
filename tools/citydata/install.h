// A city as files.
#pragma once
#include <filesystem>
#include <functional>
#include <string>

#include "citydata/extract.h"
#include "citydata/settings.h"

namespace citydata {

using Progress = std::function<void(const std::string& step)>;

// Makes the city and puts it among those in the folder, in the place of one with the same id. Without an id it is one
// of the player's. Returns the id. What fails throws std::runtime_error and leaves the folder as it was.
std::string Install(const Extract& extract, const CitySettings& settings, const std::filesystem::path& cities,
                    std::string id, const Progress& progress);

}  // namespace citydata
