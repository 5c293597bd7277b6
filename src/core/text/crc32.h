#pragma once
#include <zlib.h>

#include <cstdint>
#include <string>
#include <string_view>

namespace corvantis {

class Crc32 {
 public:
  static uint32_t Of(std::string_view bytes) {
    return crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size());
  }
  // From the second byte on, zeros and the bytes behind them don't count.
  static uint32_t CountCrcNoZeros(std::string_view bytes) {
    std::string counted;
    for (size_t i = 0; i < bytes.size(); ++i)
      if (i == 0 || (bytes[i] && bytes[i - 1])) counted += bytes[i];
    return Of(counted);
  }
};

}  // namespace corvantis
