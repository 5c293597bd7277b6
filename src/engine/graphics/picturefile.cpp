/*
 * Turns PNG and JPEG bytes into RGBA pixels and back with SDL_image. Decoding first reads the size
 * from the header itself and refuses other formats and sizes beyond the limits; then it thins out
 * a PNG or counts the scans of a JPEG, and only after that does the library get the bytes.
 * Encoding lays a surface over the picture's own pixels and lets the library write into a list of
 * bytes in memory. Refused pictures and failures of the library come out as std::runtime_error.
 */
#include "engine/graphics/picturefile.h"

#include <SDL2/SDL_image.h>

#include <algorithm>
#include <cctype>
#include <cstring>
#include <limits>
#include <memory>
#include <stdexcept>

#include "engine/files/file.h"

namespace engine {
namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
using Bytes = std::span<const uint8_t>;

// The caller makes sure that `at + count` lies within the bytes. The bytes 0x01, 0x02 read with a
// count of 2 give 0x0102, which is 258.
uint32_t BigEndian(Bytes bytes, size_t at, int count) {
  uint32_t value = 0;
  for (int i = 0; i < count; ++i) value = value << 8 | bytes[at + i];
  return value;
}

// 24 bytes reach to the end of the width and height in IHDR (bytes 16 to 23), so SizeIn can read
// both without a further check.
bool IsPng(Bytes bytes) {
  static constexpr uint8_t START[] = {0x89, 'P', 'N', 'G', '\r', '\n', 0x1a, '\n'};
  return bytes.size() >= 24 && std::memcmp(bytes.data(), START, sizeof START) == 0 &&
         std::memcmp(bytes.data() + 12, "IHDR", 4) == 0;
}

// Only what shows: the decoder would unpack all texts, which may be a thousand times as long. It also waits for ever
// for the rest of a chunk that is cut off.
std::vector<uint8_t> ShownChunksOf(Bytes png) {
  constexpr size_t START = 8, FRAME = 12;  // length, name and checksum
  std::vector<uint8_t> shown(png.begin(), png.begin() + START);
  for (size_t at = START; at + FRAME <= png.size();) {
    const size_t size = FRAME + BigEndian(png, at, 4);
    const std::string_view name(reinterpret_cast<const char*>(&png[at + 4]), 4);
    // Compared with what is left, so a chunk that claims more bytes than there are ends the loop
    // and leads to the exception below, as does a file without IEND.
    if (size > png.size() - at) break;
    // A capital first letter marks a chunk that a decoder can't do without. Of the optional ones
    // only tRNS stays, as it holds transparency.
    if (std::isupper(png[at + 4]) || name == "tRNS") shown.insert(shown.end(), &png[at], &png[at] + size);
    if (name == "IEND") return shown;
    at += size;
  }
  throw std::runtime_error("The picture is cut off");
}

bool IsJpeg(Bytes bytes) { return bytes.size() >= 4 && bytes[0] == 0xff && bytes[1] == 0xd8 && bytes[2] == 0xff; }

struct Size {
  uint32_t width = 0, height = 0;
};

// Walks from segment to segment, starting behind the two bytes of the start marker, until it meets
// a frame header. Without one the size is {0, 0}, which CheckSize refuses. The nine bytes asked
// for cover marker, length, precision, height and width.
Size JpegSize(Bytes bytes) {
  for (size_t at = 2; at + 9 <= bytes.size();) {
    if (bytes[at] != 0xff) break;
    const uint8_t marker = bytes[at + 1];
    // 0xff may be repeated as filling before a marker, so go one byte further and look again.
    if (marker == 0xff) {
      ++at;
      continue;
    }
    if (marker == 0) break;  // the decoder would read on inside what looks like a segment here
    // Within 0xc0 to 0xcf three markers don't start a frame: 0xc4 (Huffman tables), 0xc8
    // (reserved) and 0xcc (arithmetic coding).
    const bool isFrame = marker >= 0xc0 && marker <= 0xcf && marker != 0xc4 && marker != 0xc8 && marker != 0xcc;
    // The height is stored before the width.
    if (isFrame) return {BigEndian(bytes, at + 7, 2), BigEndian(bytes, at + 5, 2)};
    const bool isBare = marker == 0x01 || (marker >= 0xd0 && marker <= 0xd8);
    // Bare markers have no length. Elsewhere the length counts its own two bytes but not the
    // marker: a length of 16 moves on by 18.
    at += isBare ? 2 : 2 + BigEndian(bytes, at + 2, 2);
  }
  return {};
}

Size SizeIn(Bytes bytes) {
  if (IsPng(bytes)) return {BigEndian(bytes, 16, 4), BigEndian(bytes, 20, 4)};
  return IsJpeg(bytes) ? JpegSize(bytes) : Size();
}

// The decoder goes over the whole picture once for each of its scans, which may be a few bytes long.
void CheckScans(Bytes jpeg) {
  constexpr int MOST_SCANS = 50;
  int scans = 0;
  // Counts each pair 0xff 0xda, which starts a scan. Within compressed data a 0xff is followed by
  // 0 or a restart marker, so pixels don't add to the count.
  for (size_t at = 1; at < jpeg.size(); ++at) scans += jpeg[at - 1] == 0xff && jpeg[at] == 0xda;
  if (scans > MOST_SCANS) throw std::runtime_error("The picture has " + std::to_string(scans) + " scans");
}

// The decoders take memory for whatever size a file claims to have.
void CheckSize(Size size, int64_t maxSide) {
  if (size.width == 0 || size.height == 0) throw std::runtime_error("The picture has no size");
  // The sides alone aren't enough: 16384x16384 passes them, but its 268435456 pixels are over the
  // 67108864 allowed. The product is taken in 64 bits so that it can't wrap round.
  if (size.width > maxSide || size.height > maxSide ||
      static_cast<int64_t>(size.width) * size.height > MAX_PICTURE_PIXELS)
    throw std::runtime_error("The picture is too large: " + std::to_string(size.width) + "x" +
                             std::to_string(size.height) + " pixels");
}

Surface SurfaceOver(const Picture& picture) {
  if (picture.width <= 0 || picture.height <= 0) throw std::runtime_error("The picture is empty");
  // The surface borrows the pixels instead of copying them, so the picture must outlive it. SDL
  // wants a pointer that isn't const even where the pixels are only read.
  return {SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(picture.pixels.data()), picture.width, picture.height,
                                             32, picture.width * 4, SDL_PIXELFORMAT_RGBA32),
          SDL_FreeSurface};
}

// Lets an encoder write to a growing list of bytes.
struct ByteSink {
  std::vector<uint8_t> bytes;
  size_t position = 0;

  static ByteSink& Of(SDL_RWops* stream) { return *static_cast<ByteSink*>(stream->hidden.unknown.data1); }
  static Sint64 Size(SDL_RWops* stream) { return static_cast<Sint64>(Of(stream).bytes.size()); }
  static Sint64 Seek(SDL_RWops* stream, Sint64 offset, int from) {
    ByteSink& sink = Of(stream);
    const Sint64 base =
        from == RW_SEEK_SET ? 0 : static_cast<Sint64>(from == RW_SEEK_CUR ? sink.position : sink.bytes.size());
    if (base + offset < 0) return -1;
    // The position may lie behind the end; the next Write then fills the gap with zeros.
    sink.position = static_cast<size_t>(base + offset);
    return base + offset;
  }
  static size_t Read(SDL_RWops*, void*, size_t, size_t) { return 0; }
  static size_t Write(SDL_RWops* stream, const void* data, size_t size, size_t count) {
    ByteSink& sink = Of(stream);
    const size_t end = sink.position + size * count;
    // Grows only as far as needed: with 10 bytes and the position at 8, writing 4 overwrites two
    // and extends the list to 12. After a seek backwards, existing bytes are replaced and the
    // length stays.
    if (end > sink.bytes.size()) sink.bytes.resize(end);
    if (size * count > 0) std::memcpy(&sink.bytes[sink.position], data, size * count);
    sink.position = end;
    return count;
  }
  static int Close(SDL_RWops*) { return 0; }
};

template <typename Encoder>
std::vector<uint8_t> Encode(const Picture& picture, Encoder encoder) {
  ByteSink sink;
  SDL_RWops stream{};
  stream.size = ByteSink::Size;
  stream.seek = ByteSink::Seek;
  stream.read = ByteSink::Read;
  stream.write = ByteSink::Write;
  stream.close = ByteSink::Close;
  // The callbacks are static and find their sink through this pointer. Sink and stream both live
  // on the stack for just this call.
  stream.hidden.unknown.data1 = &sink;
  const Surface surface = SurfaceOver(picture);
  if (!surface || encoder(surface.get(), &stream) != 0)
    throw std::runtime_error(std::string("The picture can't be encoded: ") + SDL_GetError());
  return std::move(sink.bytes);
}

}  // namespace

Vector2Int SizeOfPicture(Bytes start) {
  constexpr uint32_t MOST = std::numeric_limits<int>::max();
  const Size size = SizeIn(start);
  // A header can claim up to 4294967295, which doesn't fit an int, so larger numbers are cut to
  // the greatest int.
  return {static_cast<int>(std::min(size.width, MOST)), static_cast<int>(std::min(size.height, MOST))};
}

Picture DecodePicture(Bytes bytes, int maxSide) {
  if (bytes.size() > std::numeric_limits<int>::max()) throw std::runtime_error("The picture's file is too large");
  const bool png = IsPng(bytes);
  if (!png && !IsJpeg(bytes)) throw std::runtime_error("Neither a PNG nor a JPEG picture");
  CheckSize(SizeIn(bytes), maxSide);
  // Declared out here because `bytes` will point into it until the decoder is done.
  std::vector<uint8_t> shown;
  if (png)
    bytes = shown = ShownChunksOf(bytes);
  else
    CheckScans(bytes);

  SDL_RWops* stream = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
  const Surface raw{png ? IMG_LoadPNG_RW(stream) : IMG_LoadJPG_RW(stream), SDL_FreeSurface};
  SDL_RWclose(stream);
  // Whatever layout the decoder chose, such as a palette or grey, becomes four bytes a pixel. A
  // failed load passes on as null and is caught by the check below.
  const Surface surface{raw ? SDL_ConvertSurfaceFormat(raw.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr,
                        SDL_FreeSurface};
  if (!surface) throw std::runtime_error(std::string("The picture is damaged: ") + SDL_GetError());

  Picture picture(surface->w, surface->h);
  // Copied row by row, since the surface's pitch may be more than width * 4.
  for (int y = 0; y < picture.height; ++y)
    std::memcpy(picture.At(0, y),
                static_cast<const uint8_t*>(surface->pixels) + static_cast<size_t>(y) * surface->pitch,
                static_cast<size_t>(picture.width) * 4);
  return picture;
}

Picture LoadPicture(const std::filesystem::path& file, int maxSide) {
  const std::string bytes = ReadFile(file, LARGEST_FILE);
  try {
    return DecodePicture({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()}, maxSide);
  } catch (const std::runtime_error& failure) {
    // Puts the path before the reason, which DecodePicture can't know.
    throw std::runtime_error(file.string() + ": " + failure.what());
  }
}

std::vector<uint8_t> EncodePng(const Picture& picture) {
  // The 0 tells the library to leave the stream open: it belongs to Encode and lies on its stack.
  return Encode(picture, [](SDL_Surface* surface, SDL_RWops* stream) { return IMG_SavePNG_RW(surface, stream, 0); });
}

std::vector<uint8_t> EncodeJpeg(const Picture& picture, int quality) {
  return Encode(picture, [quality](SDL_Surface* surface, SDL_RWops* stream) {
    return IMG_SaveJPG_RW(surface, stream, 0, quality);
  });
}

void SavePicture(const std::filesystem::path& file, const Picture& picture) {
  const bool jpeg = file.extension() == ".jpg" || file.extension() == ".jpeg";
  const std::vector<uint8_t> bytes = jpeg ? EncodeJpeg(picture) : EncodePng(picture);
  WriteFile(file, std::string_view(reinterpret_cast<const char*>(bytes.data()), bytes.size()));
}

}  // namespace engine
