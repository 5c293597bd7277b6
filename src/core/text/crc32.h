#pragma once
#include <boost/crc.hpp>
#include <cstdint>
#include <string_view>

namespace corvantis {

class Crc32 {
 public:
  // The usual checksum, but from the second byte on zeros and the bytes behind them don't count.
  static uint32_t CountCrcNoZeros(std::string_view bytes) {
    boost::crc_32_type crc;
    for (size_t i = 0; i < bytes.size(); ++i)
      if (i == 0 || (bytes[i] && bytes[i - 1])) crc.process_byte(static_cast<unsigned char>(bytes[i]));
    return crc.checksum();
  }
};

}  // namespace corvantis
