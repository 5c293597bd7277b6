#include "support/sounds.h"

#include <vorbis/vorbisenc.h>

#include <cmath>

namespace {

// Little endian, as in the files.
template <class T>
void Append(std::string& text, T value) {
  text.append(reinterpret_cast<const char*>(&value), sizeof value);
}

}  // namespace

std::string MakeWav(float seconds, int16_t level) {
  constexpr uint32_t RATE = 8000;
  const auto size = static_cast<uint32_t>(seconds * RATE) * 2;
  std::string wav = "RIFF";
  Append(wav, 36 + size);
  wav += "WAVEfmt ";
  Append(wav, uint32_t{16});
  Append(wav, uint16_t{1});  // plain samples
  Append(wav, uint16_t{1});
  Append(wav, RATE);
  Append(wav, RATE * 2);
  Append(wav, uint16_t{2});
  Append(wav, uint16_t{16});
  wav += "data";
  Append(wav, size);
  for (uint32_t i = 0; i < size / 2; ++i) Append(wav, level);
  return wav;
}

std::string MakeOgg(float seconds) {
  constexpr int RATE = 44100, CHANNELS = 2;
  const int frames = static_cast<int>(seconds * RATE);
  std::string ogg;
  vorbis_info info;
  vorbis_comment comment;
  vorbis_dsp_state state;
  vorbis_block block;
  ogg_stream_state stream;
  ogg_packet packets[3];
  ogg_page page;
  const auto take = [&](auto next) {
    while (next(&stream, &page))
      ogg.append(reinterpret_cast<char*>(page.header), page.header_len)
          .append(reinterpret_cast<char*>(page.body), page.body_len);
  };

  vorbis_info_init(&info);
  vorbis_encode_init_vbr(&info, CHANNELS, RATE, 0.1f);
  vorbis_comment_init(&comment);
  vorbis_analysis_init(&state, &info);
  vorbis_block_init(&state, &block);
  ogg_stream_init(&stream, 1);
  vorbis_analysis_headerout(&state, &comment, &packets[0], &packets[1], &packets[2]);
  for (ogg_packet& packet : packets) ogg_stream_packetin(&stream, &packet);
  take(ogg_stream_flush);

  float** const samples = vorbis_analysis_buffer(&state, frames);
  for (int i = 0; i < frames; ++i) samples[0][i] = samples[1][i] = 0.5f * std::sin(static_cast<float>(i) * 0.06f);
  vorbis_analysis_wrote(&state, frames);
  vorbis_analysis_wrote(&state, 0);
  while (vorbis_analysis_blockout(&state, &block) == 1) {
    vorbis_analysis(&block, nullptr);
    vorbis_bitrate_addblock(&block);
    while (vorbis_bitrate_flushpacket(&state, &packets[0])) ogg_stream_packetin(&stream, &packets[0]);
  }
  take(ogg_stream_flush);

  ogg_stream_clear(&stream);
  vorbis_block_clear(&block);
  vorbis_dsp_clear(&state);
  vorbis_comment_clear(&comment);
  vorbis_info_clear(&info);
  return ogg;
}
