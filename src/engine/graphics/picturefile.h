// PNG and JPEG pictures from bytes and to bytes.
#pragma once
#include <cstdint>
#include <filesystem>
#include <span>
#include <vector>

#include "engine/base/math.h"
#include "engine/graphics/picture.h"

namespace engine {

// Reading throws std::runtime_error for anything else than a PNG or JPEG picture of at most this size.
inline constexpr int MAX_PICTURE_SIDE = 16384;
inline constexpr int64_t MAX_PICTURE_PIXELS = 64 << 20;
// As the first bytes of its file tell it; {0, 0} where they don't.
Vector2Int SizeOfPicture(std::span<const uint8_t> start);
Picture DecodePicture(std::span<const uint8_t> bytes, int maxSide = MAX_PICTURE_SIDE);
Picture LoadPicture(const std::filesystem::path& file, int maxSide = MAX_PICTURE_SIDE);

std::vector<uint8_t> EncodePng(const Picture& picture);
// Without transparency; quality 1 to 100.
std::vector<uint8_t> EncodeJpeg(const Picture& picture, int quality = 90);
// As JPEG where the file's name says so, else as PNG.
void SavePicture(const std::filesystem::path& file, const Picture& picture);

}  // namespace engine
