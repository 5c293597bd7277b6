#pragma once
#include <memory>
#include <string_view>

namespace corvantis {

class CityData;

// How tiles of map data are encoded.
enum class DataFormat { JSON, MSGPACK };

const char* ExtForFormat(DataFormat format);
// Without the shapes that have too few points to be anywhere. Throws std::runtime_error for damaged bytes.
std::shared_ptr<CityData> DecodeTile(std::string_view bytes, DataFormat format);

}  // namespace corvantis
