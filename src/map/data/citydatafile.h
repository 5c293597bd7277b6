// Files of map data: one CityData as MessagePack with short keys, or as plain JSON.
#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "map/data/citydata.h"

namespace corvantis {

class FixedModel;

// Both throw std::runtime_error where the bytes are damaged or their parts don't fit together. Unknown
// keys are skipped, and missing entries of lists are left out.
std::shared_ptr<CityData> ReadCityData(std::string_view bytes);
std::shared_ptr<CityData> ReadCityDataJson(std::string_view text);

std::string WriteCityData(const CityData& data);

// With the same short keys. No tile has any.
std::shared_ptr<FixedModel> ReadFixedModel(std::string_view bytes);
std::string WriteFixedModel(const FixedModel& model);

}  // namespace corvantis
