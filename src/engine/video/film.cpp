/*
 * Plays the pictures of an Ogg Theora film out of memory, frame by frame. The constructor splits
 * the bytes into packets, has the headers read and removed, and sets up the decoder, so that the
 * remaining packets are the frames by index. Decode then brings the decoder to the wanted frame,
 * copies the visible part of its planes and converts that to RGBA. The decoder carries state from
 * frame to frame, so one film's calls to Decode must not overlap.
 */
#include "engine/video/film.h"

#include <SDL2/SDL.h>
#include <theora/theoradec.h>

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "engine/graphics/picture.h"

namespace engine {
namespace {

constexpr uint32_t LONGEST_FILM_SIDE = 4096;
constexpr size_t THEORA_HEADERS = 3;

using Packet = std::vector<unsigned char>;

// Those of the first stream, as far as they are whole.
std::vector<Packet> ReadPackets(std::string_view bytes) {
  ogg_sync_state sync;
  ogg_stream_state stream{};
  ogg_sync_init(&sync);
  if (char* buffer = ogg_sync_buffer(&sync, static_cast<long>(bytes.size()))) {
    std::ranges::copy(bytes, buffer);
    ogg_sync_wrote(&sync, static_cast<long>(bytes.size()));
  }
  std::vector<Packet> packets;
  for (ogg_page page; ogg_sync_pageout(&sync, &page) > 0;) {
    // The zeroed stream fails this check until the first page gives it a serial number. Pages with
    // other numbers are then refused by ogg_stream_pagein, which leaves out the sound and other
    // streams.
    if (ogg_stream_check(&stream) != 0) ogg_stream_init(&stream, ogg_page_serialno(&page));
    ogg_stream_pagein(&stream, &page);
    // The packet points into the stream's own memory, which later pages reuse, so its bytes are
    // copied.
    for (ogg_packet packet; ogg_stream_packetout(&stream, &packet) > 0;)
      packets.emplace_back(packet.packet, packet.packet + packet.bytes);
  }
  ogg_stream_clear(&stream);
  ogg_sync_clear(&sync);
  return packets;
}

ogg_packet AsOgg(Packet& packet, bool isFirst = false) {
  return {.packet = packet.data(), .bytes = static_cast<long>(packet.size()), .b_o_s = isFirst};
}

bool IsKeyFrame(Packet& packet) {
  ogg_packet ogg = AsOgg(packet);
  return th_packet_iskeyframe(&ogg) == 1;
}

}  // namespace

struct Film::State {
  th_info info;
  th_setup_info* setup = nullptr;
  th_dec_ctx* decoder = nullptr;
  std::vector<Packet> frames;
  int next = 0;                 // the frame that the decoder expects
  std::vector<uint8_t> planes;  // of the picture alone, one after the other

  State() { th_info_init(&info); }
  // Also runs when the constructor of Film throws, with whatever was set up by then; the decoder
  // and the setup may still be null.
  ~State() {
    th_decode_free(decoder);
    th_setup_free(setup);
    th_info_clear(&info);
  }

  bool TakeHeaders() {
    // More than the headers is asked for, so at least one frame is left after the erasing below.
    if (frames.size() <= THEORA_HEADERS) return false;
    th_comment comment;
    th_comment_init(&comment);
    size_t taken = 0;
    for (; taken < THEORA_HEADERS; ++taken)
      if (ogg_packet header = AsOgg(frames[taken], taken == 0);
          th_decode_headerin(&info, &comment, &setup, &header) <= 0)
        break;
    th_comment_clear(&comment);
    frames.erase(frames.begin(), frames.begin() + THEORA_HEADERS);
    return taken == THEORA_HEADERS;
  }

  bool IsPlayable() const {
    // A bit set in any of the four makes the whole odd. The colour planes have half the width and
    // height, so an odd number couldn't be halved exactly.
    const bool isEven = (info.pic_width | info.pic_height | info.pic_x | info.pic_y) % 2 == 0;
    return info.pixel_fmt == TH_PF_420 && isEven && info.pic_width > 0 && info.pic_height > 0 &&
           std::max(info.frame_width, info.frame_height) <= LONGEST_FILM_SIDE;
  }

  // A frame builds on those since the last key frame.
  void RunTo(int frame) {
    // Goes back to a key frame or to the frame the decoder expects, whichever comes first. With 10
    // expected and none of 11 and 12 a key frame, asking for 12 decodes 10 to 12. Asking for 9
    // with a key frame at 8 decodes 8 and 9.
    int from = frame;
    while (from > 0 && from != next && !IsKeyFrame(frames[from])) --from;
    for (next = from; next <= frame; ++next) {
      const ogg_packet packet = AsOgg(frames[next]);
      th_decode_packetin(decoder, &packet, nullptr);
    }
  }

  void GatherPlanes() {
    th_ycbcr_buffer buffer;
    th_decode_ycbcr_out(decoder, buffer);
    planes.clear();
    for (int index = 0; index < 3; ++index) {
      const int halved = index > 0, left = static_cast<int>(info.pic_x) >> halved;
      const int top = static_cast<int>(info.pic_y) >> halved, height = static_cast<int>(info.pic_height) >> halved;
      for (int y = top; y < top + height; ++y) {
        // Rows in the decoder's buffer are a stride apart and include the margin around the
        // picture, so each is cut out singly. For a width of 100 that is 100 bytes of brightness
        // and 50 of each colour.
        const unsigned char* row = buffer[index].data + y * buffer[index].stride + left;
        planes.insert(planes.end(), row, row + (info.pic_width >> halved));
      }
    }
  }
};

Film::Film(std::string_view bytes) : state_(std::make_unique<State>()) {
  state_->frames = ReadPackets(bytes);
  if (!state_->TakeHeaders()) throw std::runtime_error("it is no Theora film");
  // The decoder stays null for a film that isn't playable, so the next check covers this and a
  // failed allocation.
  if (state_->IsPlayable()) state_->decoder = th_decode_alloc(&state_->info, state_->setup);
  if (!state_->decoder) throw std::runtime_error("its size or its colours aren't supported");
  int smoothing = 0;  // of the blocks' edges, which show on a large screen
  th_decode_ctl(state_->decoder, TH_DECCTL_GET_PPLEVEL_MAX, &smoothing, sizeof smoothing);
  th_decode_ctl(state_->decoder, TH_DECCTL_SET_PPLEVEL, &smoothing, sizeof smoothing);
  // Whatever else is damaged shows the frame before.
  const ogg_packet first = AsOgg(state_->frames.front());
  if (th_decode_packetin(state_->decoder, &first, nullptr) != 0) throw std::runtime_error("its first frame is damaged");
}

Film::~Film() = default;

Vector2Int Film::Size() const {
  return {static_cast<int>(state_->info.pic_width), static_cast<int>(state_->info.pic_height)};
}

int Film::Frames() const { return static_cast<int>(state_->frames.size()); }

float Film::FramesASecond() const {
  return static_cast<float>(state_->info.fps_numerator) / static_cast<float>(state_->info.fps_denominator);
}

void Film::Decode(int frame, Picture& picture) {
  state_->RunTo(std::clamp(frame, 0, Frames() - 1));
  state_->GatherPlanes();
  const auto [width, height] = Size();
  SDL_SetYUVConversionMode(SDL_YUV_CONVERSION_BT601);  // Theora knows no other, whatever the size
  // IYUV expects the planes in the order in which GatherPlanes puts them. The picture must already
  // have room for width * height * 4 bytes.
  SDL_ConvertPixels(width, height, SDL_PIXELFORMAT_IYUV, state_->planes.data(), width, SDL_PIXELFORMAT_RGBA32,
                    picture.pixels.data(), width * 4);
}

}  // namespace engine
