#pragma once
#include <zlib.h>

#include <cstdint>
#include <string_view>

namespace corvantis {

class Crc32 {
 public:
  static uint32_t Of(std::string_view bytes) {
    return crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size());
  }
};

}  // namespace corvantis
