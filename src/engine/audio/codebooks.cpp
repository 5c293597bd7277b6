#include "engine/audio/codebooks.h"

#include <ogg/ogg.h>

#include <bit>
#include <cmath>
#include <cstring>
#include <stdexcept>
#include <string_view>

namespace engine {
namespace {

constexpr int MOST_ENTRIES = 1 << 16;     // encoders make some thousands
constexpr int64_t MOST_VALUES = 4 << 20;  // of all codebooks of a sound

// Begin the first packet of a sound, and the one with its codebooks.
constexpr std::string_view SOUND = "\x01vorbis", SETUP = "\x05vorbis";

// The packets of the sound in a file.
class Packets {
 public:
  explicit Packets(const std::string& ogg) {
    ogg_sync_init(&pages_);
    ogg_stream_init(&packets_, 0);
    const auto size = static_cast<long>(ogg.size());
    std::memcpy(ogg_sync_buffer(&pages_, size), ogg.data(), ogg.size());
    ogg_sync_wrote(&pages_, size);
  }
  ~Packets() {
    ogg_stream_clear(&packets_);
    ogg_sync_clear(&pages_);
  }
  Packets(const Packets&) = delete;
  Packets& operator=(const Packets&) = delete;

  // False at the end. Before the sound's first packet come those of others.
  bool Next(ogg_packet& packet) {
    ogg_page page;
    while (ogg_stream_packetout(&packets_, &packet) != 1) {
      const int found = ogg_sync_pageout(&pages_, &page);
      if (found == 0) return false;
      if (found < 0) continue;  // it skipped what is no page
      if (std::string_view(reinterpret_cast<char*>(page.body), page.body_len).starts_with(SOUND))
        ogg_stream_reset_serialno(&packets_, ogg_page_serialno(&page));
      ogg_stream_pagein(&packets_, &page);
    }
    return true;
  }

 private:
  ogg_sync_state pages_;
  ogg_stream_state packets_;
};

void SkipLengths(oggpack_buffer& bits, int entries) {
  if (oggpack_read(&bits, 1)) {  // in order: how many there are of each length
    oggpack_adv(&bits, 5);
    for (long run = 0; entries > 0 && run >= 0; entries -= static_cast<int>(run))
      run = oggpack_read(&bits, std::bit_width(static_cast<unsigned>(entries)));
    return;
  }
  const bool hasGaps = oggpack_read(&bits, 1);
  for (; entries > 0; --entries)
    if (!hasGaps || oggpack_read(&bits, 1)) oggpack_adv(&bits, 5);
}

void SkipValues(oggpack_buffer& bits, int dimensions, int entries) {
  const long kind = oggpack_read(&bits, 4);
  if (kind != 1 && kind != 2) return;
  oggpack_adv(&bits, 64);  // the lowest value and the step
  const int width = static_cast<int>(oggpack_read(&bits, 4)) + 1;
  oggpack_adv(&bits, 1);
  // Of the first kind are those that stand in all dimensions at once.
  const int values = kind == 2        ? entries * dimensions
                     : dimensions > 0 ? static_cast<int>(std::pow(entries, 1. / dimensions) + 1e-9)
                                      : 0;
  oggpack_adv(&bits, values * width);
}

void CheckSetup(oggpack_buffer& bits) {
  int64_t values = 0;
  for (long left = oggpack_read(&bits, 8) + 1; left > 0; --left) {
    oggpack_adv(&bits, 24);  // a mark
    const int dimensions = static_cast<int>(oggpack_read(&bits, 16));
    const int entries = static_cast<int>(oggpack_read(&bits, 24));
    if (entries > MOST_ENTRIES)
      throw std::invalid_argument("a sound whose codebook has " + std::to_string(entries) + " entries");
    values += int64_t{entries} * dimensions;
    if (values > MOST_VALUES) throw std::invalid_argument("a sound whose codebooks have far too many values");
    SkipLengths(bits, entries);
    SkipValues(bits, dimensions, entries);
  }
}

}  // namespace

void CheckCodebooks(const std::string& ogg) {
  const size_t first = ogg.find(SOUND);
  if (first != ogg.npos && ogg.find(SOUND, first + 1) != ogg.npos)
    throw std::invalid_argument("several sounds in one file");
  Packets packets(ogg);
  bool isSound = false;
  for (ogg_packet packet; packets.Next(packet);) {
    const std::string_view bytes(reinterpret_cast<char*>(packet.packet), packet.bytes);
    isSound |= bytes.starts_with(SOUND);
    if (!isSound || !bytes.starts_with(SETUP)) continue;
    oggpack_buffer bits;
    oggpack_readinit(&bits, packet.packet + SETUP.size(), static_cast<int>(packet.bytes - SETUP.size()));
    return CheckSetup(bits);
  }
}

}  // namespace engine
